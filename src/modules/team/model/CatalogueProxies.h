#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/team/model/vo/ClubVo.h"
#include "runtime/core/List.h"
#include "runtime/mvc/Proxy.h"

/// The real clubs that can be a player's favourite.
class ClubProxy : public Proxy {
public:
    static constexpr auto NAME = "ClubProxy";
    using Clubs = List<Ref<ClubVo>>;

    ClubProxy();

    void loadClubs();
    /// None if the catalogue doesn't have it.
    Ref<ClubVo> getClubById(const QString& id) const { return m_byId.value(id); }
    /// None before they are loaded.
    const Ref<Clubs>& getAllClubs() const { return m_clubs; }

protected:
    void onRegister() override { loadClubs(); }

private:
    void setClubs(const Ref<ResponseVo>& response);

    const Ref<ConventionMapper> m_mapper;
    QHash<QString, Ref<ClubVo>> m_byId;
    Ref<Clubs> m_clubs;
};

/// The countries that players come from.
class CountryProxy : public Proxy {
public:
    static constexpr auto NAME = "CountryProxy";
    using Countries = List<Ref<CountryVo>>;

    CountryProxy()
        : Proxy(NAME)
    {
    }

    void fetchCountries();
    /// None if the catalogue doesn't have it.
    Ref<CountryVo> getCountryById(const QString& id) const { return m_byId.value(id); }
    /// None before they are loaded.
    const Ref<Countries>& getAllCountries() const { return m_countries; }

private:
    void setCountries(const Ref<ResponseVo>& response);

    QHash<QString, Ref<CountryVo>> m_byId;
    Ref<Countries> m_countries;
};
