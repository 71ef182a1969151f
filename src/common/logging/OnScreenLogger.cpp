/*
 * Collects lines as HTML in one text field inside the given container. A line is taken only while
 * logging is started and the container exists; at other times it is dropped, not kept for later.
 * The field is made for the first line that is shown.
 */
#include "common/logging/OnScreenLogger.h"

#include "runtime/text/TextField.h"

namespace OnScreenLogger {

namespace {

    struct State {
        // Weak, so that the log doesn't keep the container alive.
        Weak<Container> container;
        Ref<TextField> panel;
        QString text;
        bool started = true;
    };

    State& state()
    {
        static auto& state = *new State;
        return state;
    }

    void show(const QString& markup)
    {
        const auto container = state().container.lock();
        if (!state().started || !container)
            return;
        auto& panel = state().panel;
        if (!panel) {
            panel = make<TextField>(1200, 400);
            panel->setWordWrap(true);
            panel->setMultiline(true);
            panel->setBorderColor(0xFF0000);
            panel->setDefaultFormat({ .size = 40, .color = 0xBBBBBB });
        }
        // Also moves the panel after init has named another container.
        if (panel->parent() != container)
            container->add(panel);
        state().text += markup + "\n";
        panel->setHtml(state().text);
        // Comes last, as the last line is known only once the new text is set.
        panel->setScrollLine(panel->lastScrollLine());
    }

} // namespace

void init(const Ref<Container>& container) { state().container = container; }
void start() { state().started = true; }
void stop() { state().started = false; }

void log(const QString& text) { show(text); }
void warn(const QString& text) { show("<font color='#ff9999'>" + text + "</font>"); }

void info(const std::vector<Value>& parts)
{
    QString text;
    for (const Value& part : parts)
        text += part.toString();
    show("<font color='#ffffff'>" + text + "</font>");
}

} // namespace OnScreenLogger
