#pragma once

#include "modules/klubMagazin/view/ui/MagazineUi.h"
#include "modules/popups/view/DialogMediator.h"
#include "modules/tournament/model/LeagueStepProxy.h"

/// Shows the club magazine. It opens by itself when a season ends.
class MagazineMediator : public DialogMediator {
public:
    explicit MagazineMediator(const QString& name);

protected:
    virtual Ref<MagazineUi> makeView(const MagazineUi::Questions& questions) = 0;
    virtual void openView() = 0;
    /// Of a match that the player wants to see again.
    virtual void prepareResult(MatchRewardVo&) { }

    void onRegister() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

    Ref<MagazineUi> m_view;

private:
    void show() { showSeason(nullptr); }
    void showSeason(const Ref<TournamentInstanceVo>& season);
    void showFinishedSeason(const Ref<TournamentInstanceVo>& season);
    void showStandings(const Ref<TournamentMatchScheduleProxy::Table>& standings);
    void showFirstSeason();
    void reload();
    void showResult(const Value& match);
    QStringList viewedNews() const;
    bool isNew(const Ref<NewsVo>& news) const;
    void saveSeen(const Ref<NewsVo>& news);

    Ref<LeagueStepVo> shownStep() const;
    int shownStepNumber() const;

    Ref<TournamentInstanceVo> m_finished; // during a live match, not shown yet
};
