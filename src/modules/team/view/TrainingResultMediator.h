#pragma once

#include "modules/popups/view/DialogMediator.h"

class TrainingResultUi;

/// Tells which trainings have ended; further ones join while the dialog is open.
class TrainingResultMediator : public DialogMediator {
public:
    static constexpr auto NAME = "TrainingResultMediator";

    TrainingResultMediator();

protected:
    void close() override;

private:
    void show();
    /// False if there is nothing to show.
    bool fill();

    const Ref<TrainingResultUi> m_view;
};
