#pragma once

#include "ui/assets/TypeLoaders.h"

/// Keeps the content server's files on disk and fetches one anew only when the server has a newer revision of
/// it.
///
/// The stored files lie below the storage folder under their own relative paths; "static/revisions.json"
/// there says of which revision each is.
class CachingLoader : public Object, public IResourceLoader {
public:
    CachingLoader(const QString& type, const QString& baseUrl);

    double progress() const override { return 0; }
    bool isLate() const override { return m_failures > 0; }
    void load(const QString& url, const std::vector<Value>& parameters, const Answer& answer) override;

    /// Forgets both indexes, as when the process begins.
    static void forgetIndexes();

private:
    void fetch();
    void readStored();
    void download();
    void downloaded(const QString& url, const Value& result);
    bool isFromContentServer() const;
    bool mayComeYet(int status) const;
    void keep(const QByteArray& bytes);
    void dropStored();
    void decode(const QByteArray& bytes);
    void refuse();
    void end(const Value& result);

    const QString m_type;
    const QString m_baseUrl;
    QString m_url;
    QString m_relativePath; // null for files that aren't stored
    std::vector<Value> m_parameters;
    Answer m_answer;
    Ref<BinaryLoader> m_download;
    size_t m_failures = 0;
    bool m_isStored = false; // the bytes came from disk
};
