/*
 * Loads message catalogues by domain and locale and looks up translations in them. bindDomain()
 * starts a load, takeLoading() drops results that a newer load has replaced, and keep() stores the
 * catalogue. Success and failure both reach listeners through finish(), on a later turn of the
 * clock.
 */
#include "runtime/locale/Texts.h"

#include "runtime/time/Clock.h"

#include <QLocale>

Texts& Texts::get()
{
    // Never destroyed, so callbacks that hold `this` stay valid until the program ends.
    static auto& texts = *new Texts;
    return texts;
}

QString Texts::localeOf(const QString& code)
{
    const QLocale locale(code);
    // QLocale gives the C locale for codes it doesn't know.
    return locale.language() == QLocale::C ? QString("en_US") : locale.name();
}

void Texts::bindDomain(
    const QString& domain, const QString& folder, const Ref<CatalogueSource>& source, bool again)
{
    const Key key { domain, m_locale };
    if (m_catalogues.contains(key) && !again) {
        finish(make<LoadEvent>(LoadEvent::COMPLETE));
        return;
    }
    const Ref<CatalogueSource> loading = source->clone();
    m_loading[key] = loading;
    // Captures a bare pointer, only to compare it: a Ref held by the source's own listener would
    // keep the source alive forever.
    loading->on(LoadEvent::COMPLETE, [this, key, loading = loading.get()] {
        if (const auto loaded = takeLoading(key, loading))
            keep(key, loaded);
    });
    loading->on(ErrorEvent::IO_ERROR, [this, key, loading = loading.get()](ErrorEvent& error) {
        if (takeLoading(key, loading))
            finish(make<ErrorEvent>(error.type, error.text, error.id));
    });
    const QString base = folder.endsWith('/') ? folder.chopped(1) : folder;
    // Only the language picks the folder: "texts/", "game" and "de_DE" give "texts/de/game.mo".
    loading->load(base + '/' + m_locale.section('_', 0, 0) + '/' + domain + ".mo", domain, m_locale);
}

/// None if a later load has taken its place.
Ref<CatalogueSource> Texts::takeLoading(const Key& key, const CatalogueSource* source)
{
    const auto found = m_loading.find(key);
    if (found == m_loading.end() || found->second != source)
        return {};
    const Ref<CatalogueSource> taken = found->second;
    m_loading.erase(found);
    return taken;
}

void Texts::keep(const Key& key, const Ref<CatalogueSource>& loaded)
{
    try {
        // The right side runs first, so if it throws, no empty entry is left and an older
        // catalogue stays.
        m_catalogues[key] = loaded->catalog();
        finish(make<LoadEvent>(LoadEvent::COMPLETE));
    } catch (const Error& error) {
        finish(make<ErrorEvent>(ErrorEvent::IO_ERROR, error.message(), error.id()));
    }
}

/// Told later, so that nobody hears of the end before the beginning has returned.
void Texts::finish(const Ref<Event>& event)
{
    Clock::get().after(0, [this, event] { dispatch(*event); });
}

QString Texts::find(const QString& source) const
{
    const auto catalogue = m_catalogues.find({ m_domain, m_locale });
    const QString text = catalogue == m_catalogues.end() ? QString() : catalogue->second->find(source);
    // Without a catalogue or a translation, the source text itself is shown.
    return text.isNull() ? source : text;
}
