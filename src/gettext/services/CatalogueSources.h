#pragma once

#include "runtime/locale/Texts.h"
#include "runtime/net/UrlLoader.h"

/// What both sources of message catalogues have in common: a place, and the bytes of the last load.
class CatalogueFile : public CatalogueSource {
public:
    explicit CatalogueFile(const QString& base)
        : m_base(base)
    {
    }

    Ref<Catalogue> catalog() const override { return make<Catalogue>(m_bytes, m_locale); }
    QString domainName() const override { return m_domain; }
    QString locale() const override { return m_locale; }
    QString baseURL() const override { return m_base; }
    void reset() override;

protected:
    void begin(const QString& domain, const QString& locale);
    void succeed(const QByteArray& bytes);
    void fail(const QString& text);

private:
    const QString m_base;
    QString m_domain;
    QString m_locale;
    QByteArray m_bytes;
};

/// Reads catalogues that ship with the program. The base is a folder's native path.
class LocalFilesystemService : public CatalogueFile {
public:
    explicit LocalFilesystemService(const QString& base = "")
        : CatalogueFile(base)
    {
    }
    void load(const QString& path, const QString& domain, const QString& locale) override;
    Ref<CatalogueSource> clone() const override { return make<LocalFilesystemService>(baseURL()); }
};

/// Fetches catalogues from a server. A revision above -1 stands in the address, so that a newer one isn't
/// taken from a cache.
class URLLoaderService : public CatalogueFile {
public:
    explicit URLLoaderService(const QString& base = "", int revision = -1)
        : CatalogueFile(base)
        , m_revision(revision)
    {
    }
    void load(const QString& path, const QString& domain, const QString& locale) override;
    Ref<CatalogueSource> clone() const override { return make<URLLoaderService>(baseURL(), m_revision); }
    void reset() override;

private:
    void complete();
    void giveUp(ErrorEvent& error);
    void stopListening();

    const int m_revision;
    Ref<UrlLoader> m_loader;
};
