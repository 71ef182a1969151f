#include "runtime/net/Loader.h"

#include "runtime/display/Bitmap.h"
#include "runtime/time/Background.h"

#include <QBuffer>
#include <QImageReader>

namespace {

/// Null if the bytes are no picture of a known kind.
QImage decode(const QByteArray& bytes)
{
    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer);
    reader.setDecideFormatFromContent(true);
    const QByteArray format = reader.format();
    if (format != "png" && format != "jpeg" && format != "gif")
        return {};
    return reader.read().convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

} // namespace

void Loader::load(const UrlRequest& request, const Ref<ClipLibrary>& library)
{
    const auto download = make<UrlLoader>(m_lifetime);
    const Ref<Loader> self(this);
    const auto pass = [self](LoadEvent& event) {
        self->m_bytesLoaded = event.bytesLoaded;
        self->m_bytesTotal = event.bytesTotal;
        self->dispatch(*make<LoadEvent>(event.type, event.bytesLoaded, event.bytesTotal));
    };
    const auto passError
        = [self](ErrorEvent& event) { self->dispatch(*make<ErrorEvent>(event.type, event.text, event.id)); };
    download->on(LoadEvent::OPEN, pass);
    download->on(LoadEvent::PROGRESS, pass);
    download->on(ErrorEvent::IO_ERROR, passError);
    download->on(ErrorEvent::SECURITY_ERROR, passError);
    download->on(LoadEvent::COMPLETE,
        [self, library, download = download.get(), name = request.address.section('?', 0, 0)] {
            self->read(download->bytes(), name, library);
        });
    download->load(request);
    unload();
    m_download = download;
}

void Loader::loadBytes(const QByteArray& bytes, const QString& name, const Ref<ClipLibrary>& library)
{
    unload();
    m_bytesLoaded = m_bytesTotal = double(bytes.size());
    read(bytes, name, library);
}

void Loader::close()
{
    ++m_loads;
    const Ref<Loader> alive(this); // the download may be the last to hold it
    if (const auto download = m_download.lock())
        download->close();
    m_download = nullptr;
}

void Loader::unload()
{
    close();
    if (m_content && m_content->parent() == this)
        remove(m_content);
    m_content = nullptr;
    m_bytesLoaded = m_bytesTotal = 0;
}

void Loader::read(const QByteArray& bytes, const QString& name, const Ref<ClipLibrary>& library)
{
    const bool isClip = bytes.left(100).trimmed().startsWith('<') || bytes.startsWith("\xEF\xBB\xBF<");
    const auto picture = std::make_shared<QImage>();
    const auto show = [self = Ref<Loader>(this), load = m_loads, bytes, name, library, isClip, picture] {
        if (load != self->m_loads)
            return;
        if (!isClip) {
            if (picture->isNull())
                self->fail(name + " is no picture that can be read");
            else
                self->show(make<Bitmap>(*picture));
            return;
        }
        try {
            (library ? *library : ClipLibrary::shared()).addDocument(bytes, name);
        } catch (const Error& error) {
            self->fail(error.message());
            return;
        }
        self->show(make<Clip>());
    };
    background::run(
        [bytes, isClip, picture] { *picture = isClip ? QImage() : decode(bytes); }, show, m_lifetime);
}

void Loader::show(const Ref<Node>& content)
{
    m_content = content;
    add(content);
    dispatch(*make<LoadEvent>(LoadEvent::COMPLETE, m_bytesLoaded, m_bytesTotal));
}

void Loader::fail(const QString& text) { dispatch(*make<ErrorEvent>(ErrorEvent::IO_ERROR, text)); }
