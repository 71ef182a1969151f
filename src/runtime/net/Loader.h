#pragma once

#include "runtime/clip/ClipLibrary.h"
#include "runtime/net/Download.h"

/// Whether a file's bytes are a drawing, which is painted only when it is seen, however long that takes.
bool isClipFile(const QByteArray& bytes);

/// Loads a picture (png, jpg or gif) or a clip file, and shows what came.
///
/// Events: those of a `UrlLoader`; `COMPLETE` once the content is there, an `ErrorEvent` also for what can't
/// be read. A loader that is loading stays alive.
class Loader : public Container {
public:
    explicit Loader(Lifetime lifetime = Lifetime::Run)
        : m_lifetime(lifetime)
    {
    }

    /// The symbols of a clip file go into the library, by default the shared one. A bad address fails like
    /// one that can't be reached.
    void load(const UrlRequest& request, const Ref<ClipLibrary>& library = {});
    /// The name is the one that errors tell, and the one of a clip file in its library.
    void loadBytes(const QByteArray& bytes, const QString& name, const Ref<ClipLibrary>& library = {});
    /// Nothing more is told. Harmless when nothing is loading.
    void close();
    /// Closes, and drops the content. The symbols of a clip file stay in their library.
    void unload();

    /// A `Bitmap`, or a `Clip` of what a clip file draws outside its symbols; none before the load is
    /// complete.
    const Ref<Node>& content() const { return m_content; }
    double bytesLoaded() const { return m_download.bytesLoaded(); }
    double bytesTotal() const { return m_download.bytesTotal(); } // 0 as long as it isn't known

private:
    void read(const QByteArray& bytes, const QString& name, const Ref<ClipLibrary>& library);
    void show(Ref<Node> content);
    void dropContent();
    void fail(const QString& text);

    const Lifetime m_lifetime;
    Download m_download;
    int m_loads = 0; // what an earlier one still brings is dropped
    Ref<Node> m_content;
};
