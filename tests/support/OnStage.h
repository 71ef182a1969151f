#pragma once

#include "runtime/app/Application.h"

/// The program's stage and input, empty after each test.
struct OnStage {
    ~OnStage()
    {
        input.setMode(Input::Mode::Mouse);
        stage.removeAll();
    }
    void drag(QPointF from, QPointF to)
    {
        input.press(from);
        input.move(to);
        input.release(to);
    }
    void tap(QPointF at) { drag(at, at); }

    Stage& stage = Application::get().stage();
    Input& input = Application::get().input();
};
