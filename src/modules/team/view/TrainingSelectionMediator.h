/*
 * Declares a popup dialog mediator that keeps one building and one view as members, so the steps
 * that refresh, fill and show state take no arguments, while a training run is handed to those
 * that concern it.
 */
#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/team/model/vo/TrainingVo.h"

class GameItemInstanceVO;
class TrainingSelectionUi;

/// Sends players to the trainings of a building, and ends a training early for premium money.
class TrainingSelectionMediator : public DialogMediator {
public:
    // Differs from the class name, so a lookup by name has to use this constant.
    static constexpr auto NAME = "TrainingMediator";

    TrainingSelectionMediator();
    ~TrainingSelectionMediator() override;

protected:
    void onRegister() override;
    void close() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void show(const Ref<GameItemInstanceVO>& building);
    void refresh();
    void fill();
    void showState();

    void checkTime(const Ref<TrainingInstanceVo>& run);
    void checkMoney();
    void accelerate(const Ref<TrainingInstanceVo>& run);

    Ref<TrainingSelectionUi> m_view;
    Ref<GameItemInstanceVO> m_building;
};
