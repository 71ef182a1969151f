/*
 * Each loader here runs one download and gives one answer. `load` has the subclass start its
 * source and listens to it; completion or failure then goes through `end`, which hands the
 * subclass's `result`, or nothing, to the caller. `libraryFor` chooses where a clip file's classes
 * go, and `loadedPicture` takes the pixels out of what was loaded.
 */
#include "ui/assets/TypeLoaders.h"

#include "runtime/data/Bytes.h"
#include "runtime/display/Bitmap.h"

void ResourceLoader::load(const QString& url, const std::vector<Value>& parameters, const Answer& answer)
{
    m_url = url;
    m_answer = answer;
    // The listeners are added only after `start` returns, so an event sent from within it would go
    // unheard.
    m_download = start(url, parameters);
    m_download->on(LoadEvent::PROGRESS, this, &ResourceLoader::show);
    m_download->on(LoadEvent::COMPLETE, this, &ResourceLoader::complete);
    m_download->on(ErrorEvent::IO_ERROR, this, &ResourceLoader::fail);
    m_download->on(ErrorEvent::SECURITY_ERROR, this, &ResourceLoader::fail);
}

void ResourceLoader::show(Event& event)
{
    const auto& load = dynamic_cast<LoadEvent&>(event);
    m_progress = load.bytesTotal > 0 ? load.bytesLoaded / load.bytesTotal : 0;
}

double ResourceLoader::progress() const { return m_download ? m_progress : 0; }

void ResourceLoader::end(const Value& result)
{
    const Ref<Object> alive(this); // whoever keeps it may drop it now
    // The answer is taken out below before it is called, so a second ending stops here.
    if (!m_answer)
        return;
    if (m_download)
        m_download->removeAllListeners();
    m_download = nullptr;
    const Answer answer = std::exchange(m_answer, {});
    answer(m_url, result);
}

BinaryLoader::BinaryLoader(const QString&, const QString&, int revision, Lifetime lifetime)
    : m_loader(make<UrlLoader>(lifetime))
    , m_revision(revision)
{
}

Ref<EventDispatcher> BinaryLoader::start(const QString& url, const std::vector<Value>&)
{
    // With revision 7, "a.png" becomes "a.png?rev=7" and "a.png?x=1" becomes "a.png?x=1&rev=7".
    // With the default of -1 the address stays as it is.
    const QString revision = (url.indexOf('?') > 0 ? "&rev=" : "?rev=") + QString::number(m_revision);
    m_loader->load(m_revision > 0 ? url + revision : url);
    return m_loader;
}

Value BinaryLoader::result() const { return make<Bytes>(m_loader->bytes()); }

Ref<EventDispatcher> SoundLoader::start(const QString& url, const std::vector<Value>&)
{
    m_sound->load({ url });
    return m_sound;
}

Ref<ClipLibrary> libraryFor(const std::vector<Value>& parameters)
{
    const Ref<ClipLibrary> shared(&ClipLibrary::shared());
    const bool isApart = !parameters.empty() && parameters[0] == Value(true);
    return isApart ? make<ClipLibrary>(shared) : shared;
}

Ref<EventDispatcher> SwfLoader::start(const QString& url, const std::vector<Value>& parameters)
{
    m_loader->load({ url }, libraryFor(parameters));
    return m_loader;
}

QImage loadedPicture(const Value& file)
{
    // A missing loader or content that is no bitmap ends in a null image.
    const auto loader = file.as<Loader>();
    const auto picture = loader ? loader->content().as<Bitmap>() : Ref<Bitmap>();
    return picture ? picture->data()->image() : QImage();
}
