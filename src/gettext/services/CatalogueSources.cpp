/*
 * Loads message catalogues as raw bytes, from a folder or a server. Both loads note domain and
 * locale, then end in the shared succeed or fail, which tells the outcome by an event. The server
 * one lets go of its loader before that.
 */
#include "gettext/services/CatalogueSources.h"

#include "runtime/files/Files.h"
#include "runtime/time/Clock.h"

#include <QDir>

void CatalogueFile::begin(const QString& domain, const QString& locale)
{
    m_domain = domain;
    m_locale = locale;
}

void CatalogueFile::succeed(const QByteArray& bytes)
{
    // Stored before the event, as catalog() builds from these bytes when a listener asks for it.
    m_bytes = bytes;
    dispatch(LoadEvent::COMPLETE);
}

void CatalogueFile::fail(const QString& text) { dispatch(*make<ErrorEvent>(ErrorEvent::IO_ERROR, text)); }

void CatalogueFile::reset()
{
    m_domain = m_locale = QString();
    m_bytes.clear();
}

void LocalFilesystemService::load(const QString& path, const QString& domain, const QString& locale)
{
    constexpr double PAUSE = 10; // ms; whoever starts a load first finishes something else before
    begin(domain, locale);
    const auto later = [self = Ref<LocalFilesystemService>(this)](
                           auto end) { Clock::get().after(PAUSE, [self, end] { end(*self); }); };
    const QString file = baseURL() + QDir::separator() + path;
    try {
        if (!fileExists(file))
            throw FileError("No input mo file");
        // readFile runs here, not after the pause, so the catch still gets its Error.
        later([bytes = readFile(file)](LocalFilesystemService& self) { self.succeed(bytes); });
    } catch (const Error& error) {
        later([text = error.message()](LocalFilesystemService& self) { self.fail(text); });
    }
}

void URLLoaderService::load(const QString& path, const QString& domain, const QString& locale)
{
    // An earlier loader can then no longer report into this load.
    stopListening();
    begin(domain, locale);
    m_loader = make<UrlLoader>();
    m_loader->on(LoadEvent::COMPLETE, this, &URLLoaderService::complete);
    for (const auto type : { ErrorEvent::IO_ERROR, ErrorEvent::SECURITY_ERROR })
        m_loader->on(type, this, &URLLoaderService::giveUp);
    UrlRequest request { baseURL() + "/" + path };
    // Revision 0 counts too, as rev=0.
    if (m_revision > -1)
        request.query = "rev=" + QString::number(m_revision);
    request.useCache = true;
    m_loader->load(request);
}

void URLLoaderService::complete()
{
    // Taken first, as stopListening drops the loader. That in turn precedes the event, so a
    // listener may start another load and keep its new loader.
    const QByteArray bytes = m_loader->bytes();
    stopListening();
    if (bytes.isEmpty())
        fail("No data received!");
    else
        succeed(bytes);
}

void URLLoaderService::giveUp(ErrorEvent& error)
{
    stopListening();
    fail(error.text);
}

void URLLoaderService::stopListening()
{
    if (m_loader)
        m_loader->removeAllListeners();
    m_loader = nullptr;
}

void URLLoaderService::reset()
{
    CatalogueFile::reset();
    // A load under way is dropped too, so it can't refill the bytes just cleared.
    stopListening();
}
