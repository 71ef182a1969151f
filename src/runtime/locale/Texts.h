#pragma once

#include "runtime/event/EventDispatcher.h"
#include "runtime/event/LoadEvent.h"
#include "runtime/locale/Catalogue.h"

#include <map>

/// Where message catalogues come from. One object serves one load, which it ends with `LoadEvent::COMPLETE`
/// or `ErrorEvent::IO_ERROR`.
class CatalogueSource : public EventDispatcher {
public:
    virtual void load(const QString& path, const QString& domain, const QString& locale) = 0;
    /// What was loaded, read anew each time. An error if it can't be read.
    virtual Ref<Catalogue> catalog() const = 0;
    virtual QString domainName() const = 0;
    virtual QString locale() const = 0;
    virtual QString baseURL() const = 0;
    /// Another one for the same place, with nothing loaded.
    virtual Ref<CatalogueSource> clone() const = 0;
    virtual void reset() = 0;
};

/// The texts of the game in the player's language, by their source texts. A domain is a set of catalogues,
/// one for each language.
class Texts : public EventDispatcher {
public:
    static Texts& get();

    /// The locale that a language code stands for: "de" is "de_DE". "en_US" if the code is unknown.
    static QString localeOf(const QString& code);

    const QString& locale() const { return m_locale; }
    void setLocale(const QString& locale) { m_locale = locale; }
    const QString& domain() const { return m_domain; }
    void setDomain(const QString& domain) { m_domain = domain; }

    /// Loads the domain's catalogue for the present locale, "folder/de/domain.mo", unless it is loaded
    /// already. Ends with `LoadEvent::COMPLETE` or `ErrorEvent::IO_ERROR`, never before this returns. A
    /// catalogue that is there stays until the new one is.
    void bindDomain(
        const QString& domain, const QString& folder, const Ref<CatalogueSource>& source, bool again = false);

    /// The text itself if it has no translation.
    QString find(const QString& source) const;

private:
    using Key = std::pair<QString, QString>; // domain and locale

    Ref<CatalogueSource> takeLoading(const Key& key, const CatalogueSource* source);
    void keep(const Key& key, const Ref<CatalogueSource>& loaded);
    void finish(const Ref<Event>& event);

    QString m_locale = "en_US";
    QString m_domain;
    std::map<Key, Ref<Catalogue>> m_catalogues;
    std::map<Key, Ref<CatalogueSource>> m_loading;
};

/// A text of the game in the player's language. The tools that gather texts look for this name.
inline QString _(const QString& source) { return Texts::get().find(source); }
