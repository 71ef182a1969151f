#pragma once

#include "runtime/input/Input.h"

#include <QColor>
#include <QMap>
#include <QStringList>

/// The running program: how it was started, its stage and input, and the events of its life.
class Application : public EventDispatcher {
public:
    static constexpr auto ACTIVATE = "activate";
    static constexpr auto DEACTIVATE = "deactivate";
    static constexpr auto SUSPEND = "suspend";
    static constexpr auto INVOKE = "invoke";
    static constexpr auto CLOSING = "closing"; // the player wants to close the window; cancelable
    static constexpr auto EXITING = "exiting"; // cancelable

    static Application& get();

    struct Descriptor {
        QString versionNumber;
        QString supportedLanguages; // language codes, separated by blanks
    };
    Descriptor descriptor;
    /// Given on the command line as `--name=value`, such as `environment_core`.
    QMap<QString, QString> launchParameters;

    /// Whether the window shall cover the whole screen.
    bool fillsScreen = false;
    /// The screen's colour where nothing is painted.
    QColor background = Qt::black;

    Stage& stage() const { return *m_stage; }
    Input& input() const { return *m_input; }

    /// A key is told to the application first. A listener that prevents its default keeps it from all others.
    /// If nobody wants the back key, the program ends.
    void pressKey(int keyCode, int characterCode, bool shift = false, bool control = false);
    void releaseKey(int keyCode, int characterCode, bool shift = false, bool control = false);
    void activate(bool active);

    /// Asks the listeners of `CLOSING`; ends the program if none of them cancels.
    void close();
    /// Asks the listeners of `EXITING`; ends the program if none of them cancels.
    void requestExit();
    /// Ends the program at the end of this turn.
    void exit();
    bool isExiting() const { return m_exiting; }

    /// Ends all that the current run has started: timers, tweens, frame listeners and the stage's content.
    /// Listeners of this object and of the stage are the callers' own.
    void endRun();

private:
    template <class T, class... Arguments> friend Ref<T> make(Arguments&&... arguments);
    Application();

    Ref<Stage> m_stage = make<Stage>();
    Ref<Input> m_input = make<Input>(*m_stage);
    bool m_exiting = false;
};
