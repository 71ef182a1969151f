#pragma once

#include "modules/admin/model/CheatProxy.h"
#include "runtime/data/Date.h"

/// Players: found by a search, and what the console does to one of them.
class UserCheatProxy : public CheatProxy {
public:
    static constexpr auto NAME = "userCheatProxy";
    using CheatProxy::CheatProxy;

    /// Of fewer than three characters nothing is searched for.
    void searchUser(const QString& text);
    /// The program starts again as that player.
    void login(const Ref<Dict>& user);
    void logout();
    /// These open a page of the backend in the browser.
    void fetchUserLog(const Ref<Dict>& user, const Ref<Date>& date);
    void fetchTeamLog(const Ref<Dict>& user, const Ref<Date>& date);
    void sendUserMessage(const Ref<Dict>& user, const QString& body, const QString& title);

private:
    void openLog(const QString& page, const Ref<Dict>& user, const Ref<Date>& date) const;
    void reload();
};

class TournamentCheatProxy : public CheatProxy {
public:
    static constexpr auto NAME = "tournamentCheatProxy";
    using CheatProxy::CheatProxy;

    void getTournament();
};

/// Tournaments may bring their instances along.
class TournamentInstanceCheatProxy : public CheatProxy {
public:
    using CheatProxy::CheatProxy;

protected:
    void loadChildren(const Ref<Dict>& tournament) override;
};

/// Purchases, as the social network and the backend know them.
class PaymentCheatProxy : public CheatProxy {
public:
    static constexpr auto NAME = "paymentCheatProxy";
    using CheatProxy::CheatProxy;

    /// Lets the backend ask the social network anew.
    void syncPayments(const Ref<Dict>& user);

protected:
    void loadChildren(const Ref<Dict>& user) override;

private:
    void setPayments(const Ref<ResponseVo>& response);
};

class InvitationCheatProxy : public CheatProxy {
public:
    using CheatProxy::CheatProxy;

protected:
    void loadChildren(const Ref<Dict>& user) override;

private:
    void setInvitations(const Ref<ResponseVo>& response);
};
