#pragma once

#include "runtime/core/List.h"

// What the user data asks of features that are built on it. Each is looked up by its name in the core, and
// may be missing.

/// Something that belongs to the club on the screen: it starts anew when another one takes its place.
class IClubModel {
public:
    virtual ~IClubModel() = default;
    virtual void clear() = 0;
};

class ITeams {
public:
    static constexpr auto NAME = "TeamProxy";

    virtual ~ITeams() = default;
    /// The team's record, empty until it is loaded; none without an id.
    virtual Value teamById(const QString& id) = 0;
    // They answer a function, or the notification of that name.
    virtual void loadTeamById(const QString& id, bool withPlayers, const Value& answer = {}) = 0;
    /// Answers with the teams in the order of their ids.
    virtual void loadTeamsByIds(const Ref<AnyList>& ids, const Value& answer = {}) = 0;
};

class ISeasons {
public:
    static constexpr auto NAME = "TournamentInstanceProxy";

    virtual ~ISeasons() = default;
    /// Of the season that is being played: records with `userId` and `teamId`. None without a season.
    virtual Ref<AnyList> currentCompetitors() const = 0;
    /// Loads the seasons that the team takes part in.
    virtual void loadTournamentInstance(const Value& team) = 0;
};
