#pragma once

#include "common/ui/components/PopupUi.h"
#include "common/ui/layout/InterfaceLayout.h"
#include "modules/popups/view/DialogMediator.h"
#include "modules/tournament/view/TournamentParticipationUi.h"

/// Keeps the badge of the next season up to date on the own grounds, and asks whether to join it: when the
/// badge is tapped, and once by itself when an open season starts soon.
class TournamentParticipationMediator : public DialogMediator {
public:
    static constexpr auto NAME = "TournamentParticipationMediator";

    explicit TournamentParticipationMediator(const Ref<Container>& container);

protected:
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;
    /// An answer that decides nothing; the badge stays.
    void close() override;

private:
    /// How far the question has got that comes by itself, once.
    enum class AutoPopup { NOT_SHOWN, WAITING /* for other popups to close */, OPEN, ANSWERED };

    void update();
    void countDown();
    void checkAutoPopup();
    void makeWay(const Value& popup);
    void askAgain();
    void ask();
    void answer(const QString& button);
    bool isAtHome() const;
    Ref<TournamentScheduleVo> openSeason() const;
    bool isOpenSeasonDeclined() const;
    void tellPosition();
    void fadeOut(const Value& duration);
    void fadeIn(const Value& duration);

    const Ref<TournamentParticipationUi> m_view = make<TournamentParticipationUi>();
    const Ref<InterfaceLayout> m_anchor;
    Ref<PopupUi> m_popup; // none before the first question
    AutoPopup m_autoPopup = AutoPopup::NOT_SHOWN;
    bool m_isPutOff = false; // the question, by a match, whoever opened it
    bool m_isFadedOut = false;
    double m_lastPosition = NAN;
};
