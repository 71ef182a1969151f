#pragma once

#include "runtime/net/Loader.h"
#include "runtime/sound/Sound.h"
#include "ui/assets/AssetLoader.h"

/// The extension of vector-clip files.
constexpr auto VECTOR_CLIP = "svg";

/// What the loaders of single files share: one download, one answer.
class ResourceLoader : public Object, public IResourceLoader {
public:
    void load(const QString& url, const std::vector<Value>& parameters, const Answer& answer) final;
    double progress() const override;

protected:
    /// Starts the download.
    virtual Ref<EventDispatcher> start(const QString& url, const std::vector<Value>& parameters) = 0;
    /// What came.
    virtual Value result() const = 0;

private:
    void show(Event& event);
    void complete() { end(result()); }
    void fail() { end({}); }
    void end(const Value& result);

    QString m_url;
    Answer m_answer;
    Ref<EventDispatcher> m_download;
    double m_progress = 0;
};

/// The file's bytes. With a revision above 0, the address says which one is wanted.
class BinaryLoader : public ResourceLoader {
public:
    BinaryLoader(
        const QString& type, const QString& baseUrl, int revision = -1, Lifetime lifetime = Lifetime::Run);

    int status() const { return m_loader->status(); } // of HTTP; 0 if nobody answered

protected:
    Ref<EventDispatcher> start(const QString& url, const std::vector<Value>& parameters) override;
    Value result() const override;

    const Ref<UrlLoader> m_loader;

private:
    const int m_revision;
};

/// The file as text.
class XMLLoader : public BinaryLoader {
public:
    using BinaryLoader::BinaryLoader;

protected:
    Value result() const override { return m_loader->text().isNull() ? QString("") : m_loader->text(); }
};

class SoundLoader : public ResourceLoader {
public:
    SoundLoader(const QString&, const QString&) { }

protected:
    Ref<EventDispatcher> start(const QString& url, const std::vector<Value>& parameters) override;
    Value result() const override { return m_sound; }

private:
    const Ref<Sound> m_sound = make<Sound>();
};

/// Where the classes of a clip file go: with a first parameter of true they stay apart from the program's
/// own.
Ref<ClipLibrary> libraryFor(const std::vector<Value>& parameters);

/// Pictures and clip files, as a `Loader`; the parameters are those of `libraryFor`.
class SwfLoader : public ResourceLoader {
public:
    SwfLoader(const QString&, const QString&) { }

protected:
    Ref<EventDispatcher> start(const QString& url, const std::vector<Value>& parameters) override;
    Value result() const override { return m_loader; }

private:
    const Ref<Loader> m_loader = make<Loader>();
};

/// The pixels of a picture that the asset loader has brought; none if the file is no picture.
QImage loadedPicture(const Value& file);
