/*
 * Plain carriers for what a command needs: the sender fills one and the receiver reads its
 * members. They hold references to the shared records and check nothing themselves. Most take
 * their content in the constructor, where every argument may be left out, so a receiver has to
 * expect empty references.
 */
#pragma once

#include "modules/team/model/vo/LineUpVo.h"
#include "modules/team/model/vo/TrainingVo.h"

#include <cmath>

// The bodies of the commands in `TeamDefines`.

class TeamNotificationVo : public Object {
public:
    // The name of the response isn't an argument; a sender that wants an answer sets it
    // afterwards.
    explicit TeamNotificationVo(const Ref<TeamVO>& team = {}, const QString& teamName = {},
        const Ref<LogoVO>& logo = {}, const Ref<ClubVo>& club = {}, int withPremium = 0,
        bool forceTeamCreation = false)
        : team(team)
        , teamName(teamName)
        , logo(logo)
        , club(club)
        , withPremium(withPremium)
        , forceTeamCreation(forceTeamCreation)
    {
    }

    Ref<TeamVO> team;
    QString teamName;
    Ref<LogoVO> logo;
    Ref<ClubVo> club;
    QString responseNotification; // gets the team
    int withPremium; // premium money that the player agreed to pay
    bool forceTeamCreation;
};

class PlayerNotificationVo : public Object {
public:
    explicit PlayerNotificationVo(const Ref<PlayerVo>& player = {}, int withPremium = 0)
        : player(player)
        , withPremium(withPremium)
    {
    }

    Ref<PlayerVo> player;
    int withPremium;
};

class PlayersNotificationVo : public Object {
public:
    // Keeps the given list itself, not a copy, so later changes to that list reach the receiver
    // too.
    explicit PlayersNotificationVo(const Ref<Players>& players = {}, int withPremium = 0)
        : players(players)
        , withPremium(withPremium)
    {
    }

    Ref<Players> players;
    int withPremium;
};

/// Which players of the market to show; without a zone all.
class FilterNotificationVo : public Object {
public:
    explicit FilterNotificationVo(const Ref<ZoneVo>& zone = {})
        : zone(zone)
    {
    }

    Ref<ZoneVo> zone;
};

class LineupNotificationVo : public Object {
public:
    // Without a constructor, the sender sets just the members that its command needs.
    Ref<ZoneInstanceVo> zoneInstance;
    int index = 0; // the place in the zone; -1: the last one
    Ref<PlayerVo> player;
    Ref<TeamVO> team;
    QString responseNotification;
    // NaN is the mark because 0 is a valid value for both tactics. It has to be tested with
    // std::isnan, as NaN compares unequal even to itself.
    double hardness = NAN; // NaN stays as it is
    double alignment = NAN;
};

class TrainingNotificationVo : public Object {
public:
    explicit TrainingNotificationVo(const Ref<PlayerVo>& player = {}, const Ref<TrainingVo>& training = {},
        const Ref<TrainingInstanceVo>& trainingInstance = {}, int withPremium = 0, int timeLeft = 0)
        : player(player)
        , training(training)
        , trainingInstance(trainingInstance)
        , withPremium(withPremium)
        , timeLeft(timeLeft)
    {
    }

    Ref<PlayerVo> player;
    Ref<TrainingVo> training;
    Ref<TrainingInstanceVo> trainingInstance;
    int withPremium;
    // An int of milliseconds reaches to about 24.8 days.
    int timeLeft; // ms
};
