/*
 * Turns downloaded or given bytes into a node and adds it to the container. load() and loadBytes()
 * meet in read(), which decodes pictures in the background and reads clip files in the step after
 * it; show() or fail() then tells the outcome. The number in m_loads ties each step to its load:
 * it goes up with every load or close, and a result that carries an older number is dropped.
 */
#include "runtime/net/Loader.h"

#include "runtime/display/Bitmap.h"
#include "runtime/display/Painting.h"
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
    // The bytes decide the format, not a name or an ending; a format outside the three is refused
    // before its pixels are read.
    reader.setDecideFormatFromContent(true);
    const QByteArray format = reader.format();
    if (format != "png" && format != "jpeg" && format != "gif")
        return {};
    return drawable(reader.read());
}

} // namespace

bool isClipFile(const QByteArray& bytes)
{
    // Leading white space is skipped within the first 100 bytes, so "\n <a" counts as a clip file.
    // A UTF-8 byte order mark counts if '<' follows it directly.
    return bytes.left(100).trimmed().startsWith('<') || bytes.startsWith("\xEF\xBB\xBF<");
}

void Loader::load(const UrlRequest& request, const Ref<ClipLibrary>& library)
{
    // The name is the address without its query: "a/b.png?v=3" gives "a/b.png".
    m_download.start(Ref<Loader>(this), request, m_lifetime,
        [this, library, name = request.address.section('?', 0, 0)](
            const QByteArray& bytes) { read(bytes, name, library); });
    // Starting the new download closes the old one, but bytes of the old one may still be decoding
    // in the background; the new number makes their result void.
    ++m_loads;
    dropContent();
}

void Loader::loadBytes(const QByteArray& bytes, const QString& name, const Ref<ClipLibrary>& library)
{
    unload();
    m_download.setBytes(double(bytes.size()));
    read(bytes, name, library);
}

void Loader::close()
{
    ++m_loads;
    const Ref<Loader> alive(this); // the download may be the last to hold it
    m_download.close();
}

void Loader::unload()
{
    close();
    m_download.setBytes(0);
    dropContent();
}

void Loader::dropContent()
{
    // Content that was moved to another parent stays there; this loader merely forgets it.
    if (m_content && m_content->parent() == this)
        remove(m_content);
    m_content = nullptr;
}

void Loader::read(const QByteArray& bytes, const QString& name, const Ref<ClipLibrary>& library)
{
    const bool isClip = isClipFile(bytes);
    // Shared by both functions: the background one writes it, `show` takes it afterwards. The
    // background one touches nothing of the loader.
    const auto picture = std::make_shared<QImage>();
    const auto show = [self = Ref<Loader>(this), load = m_loads, bytes, name, library, isClip, picture] {
        if (load != self->m_loads)
            return;
        if (!isClip) {
            if (picture->isNull()) {
                self->fail(name + " is no picture that can be read");
                return;
            }
            // Emptying the shared picture leaves the bitmap as the one holder of the pixels.
            Ref<Node> bitmap = make<Bitmap>(std::exchange(*picture, {}));
            self->show(std::move(bitmap)); // who takes the pixels and changes them needs no copy
            return;
        }
        Ref<Clip> clip;
        // show() stays outside, so that an error thrown by a listener of COMPLETE isn't taken for
        // an unreadable file.
        try {
            ClipLibrary& symbols = library ? *library : ClipLibrary::shared();
            symbols.addDocument(bytes, name);
            clip = symbols.makePicture(name);
        } catch (const Error& error) {
            self->fail(error.message());
            return;
        }
        self->show(clip);
    };
    background::run(
        [bytes, isClip, picture] { *picture = isClip ? QImage() : decode(bytes); }, show, m_lifetime);
}

void Loader::show(Ref<Node> content)
{
    // Added and stored before the event, so that listeners find the content in place.
    add(content);
    m_content = std::move(content);
    dispatch(*make<LoadEvent>(LoadEvent::COMPLETE, bytesLoaded(), bytesTotal()));
}

void Loader::fail(const QString& text) { dispatch(*make<ErrorEvent>(ErrorEvent::IO_ERROR, text)); }
