/*
 * Runs the application inside one OpenGL window. A single-shot timer keeps it going: each turn
 * runs the clock, brings the input method, the full-screen state and the cursor in line with the
 * application, and sets the timer again for as long as the clock allows. The clock's draw step
 * asks for a repaint only if the stage's appearance differs from the last one painted. Pointer and
 * key events reach the application straight from Qt's handlers. Painting, resizing and pointer
 * positions share the rectangle that stagePlace() works out, so what is seen and what is pressed
 * agree.
 */
#include "runtime/app/Window.h"

#include "runtime/app/Application.h"
#include "runtime/app/Driver.h"
#include "runtime/app/Errors.h"
#include "runtime/device/Device.h"
#include "runtime/display/Painting.h"
#include "runtime/time/Clock.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QOpenGLFunctions>
#include <QOpenGLPaintDevice>
#include <QOpenGLWindow>
#include <QScreen>
#include <QTimer>

namespace {

/// Keys without a character of their own; see `KeyEvent` for the codes.
const QHash<int, int>& specialKeys()
{
    static const QHash<int, int> keys {
        { Qt::Key_Escape, KeyEvent::BACK },
        { Qt::Key_Back, KeyEvent::BACK },
        { Qt::Key_Return, KeyEvent::ENTER },
        { Qt::Key_Enter, KeyEvent::ENTER },
        { Qt::Key_Backspace, KeyEvent::BACKSPACE },
        { Qt::Key_Tab, KeyEvent::TAB },
        { Qt::Key_PageUp, KeyEvent::PAGE_UP },
        { Qt::Key_PageDown, KeyEvent::PAGE_DOWN },
        { Qt::Key_End, KeyEvent::END },
        { Qt::Key_Home, KeyEvent::HOME },
        { Qt::Key_Left, KeyEvent::LEFT },
        { Qt::Key_Up, KeyEvent::UP },
        { Qt::Key_Right, KeyEvent::RIGHT },
        { Qt::Key_Down, KeyEvent::DOWN },
        { Qt::Key_Delete, KeyEvent::DELETE_KEY },
    };
    return keys;
}

// Function keys go by their distance from the first, so F3 gives KeyEvent::F1 + 2. Letters, digits
// and space keep Qt's value, which is the upper-case character whatever shift says: 65 for A.
int codeOf(const QKeyEvent& event)
{
    const int key = event.key();
    if (const auto special = specialKeys().find(key); special != specialKeys().end())
        return *special;
    if (key >= Qt::Key_F1 && key <= Qt::Key_F12)
        return KeyEvent::F1 + key - Qt::Key_F1;
    const bool letterOrDigit
        = (key >= Qt::Key_A && key <= Qt::Key_Z) || (key >= Qt::Key_0 && key <= Qt::Key_9);
    if (letterOrDigit || key == Qt::Key_Space)
        return key;
    return event.text().isEmpty() ? KeyEvent::UNKNOWN : KeyEvent::PUNCTUATION;
}

// Both enter keys give 13, whatever text comes with them. Others give the first UTF-16 unit of
// their text, or 0 if they write nothing.
int characterOf(const QKeyEvent& event)
{
    const bool enter = event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter;
    return enter ? 13 : event.text().isEmpty() ? 0 : event.text().front().unicode();
}

/// The stage counts device pixels; the platform tells window and pointer in logical ones. They meet here
/// alone.
class Window : public QOpenGLWindow {
public:
    Window(Application& application, const Callback<>& start)
        : m_application(application)
        , m_start(start)
    {
        Clock::get().onStep(Clock::Step::Draw, [this] {
            if (m_application.stage().appearance() != m_shown)
                update();
        });
        QObject::connect(&m_turn, &QTimer::timeout, this, [this] { turn(); });
        // Single shot, since turn() chooses a new wait each time.
        m_turn.setSingleShot(true);
        m_turn.setTimerType(Qt::PreciseTimer);
        m_turn.start(0);
    }

protected:
    void paintGL() override
    {
        QOpenGLFunctions& gl = *context()->functions();
        const QColor& background = m_application.background;
        gl.glClearColor(background.redF(), background.greenF(), background.blueF(), 1);
        gl.glClear(GL_COLOR_BUFFER_BIT);
        // Sized in device pixels, so that one painter unit is one pixel: 800 by 600 at a ratio of
        // 2 makes 1600 by 1200.
        QOpenGLPaintDevice device(size() * devicePixelRatio());
        QPainter painter(&device);
        painter.setRenderHints(SMOOTH);
        const QRectF place = this->place();
        guarded("painting", [&] {
            m_application.stage().paint(painter, QTransform::fromTranslate(place.x(), place.y()), 1);
        });
        // Noted after painting, so the draw step stays quiet until the appearance differs from
        // this picture.
        m_shown = m_application.stage().appearance();
        // The bands are measured from the window's corner and cover what the stage drew beyond its
        // edges, so they come last and without the stage's transform or opacity.
        painter.resetTransform();
        painter.setOpacity(1);
        painter.fillRect(QRectF(0, 0, place.width(), place.top()), background);
        // With 5 rows to spare the stage starts at row 2 and leaves 3 below it; the extra row
        // covers that odd one.
        painter.fillRect(QRectF(0, place.bottom(), place.width(), place.top() + 1), background);
        // For measuring the start: ends with the first picture that shows this.
        if (const QString last = m_application.launchParameters.value("lastPicture");
            !last.isEmpty() && findShown(m_application, last))
            m_application.exit();
    }

    void resizeGL(int, int) override
    {
        guarded("changing the window's size", [&] { m_application.stage().resize(place().size()); });
        // Emptied as it is handed over, so a later resize doesn't start the program again. The
        // stage has its size by now.
        if (m_start)
            Clock::get().after(0, std::exchange(m_start, {}), Lifetime::Process);
    }

    void mousePressEvent(QMouseEvent* event) override
    {
        if (event->button() != Qt::LeftButton)
            return;
        press(event->position(), Input::MOUSE, shift(event));
        // Remembered for the whole drag: letting go of Ctrl halfway must not leave the second
        // finger pressed.
        m_isTwoFingers = Device::get().isDebugger && event->modifiers() & Qt::ControlModifier;
        if (m_isTwoFingers)
            press(opposite(event->position()), OPPOSITE_FINGER, shift(event));
    }
    void mouseReleaseEvent(QMouseEvent* event) override
    {
        if (event->button() != Qt::LeftButton)
            return;
        if (std::exchange(m_isTwoFingers, false))
            m_application.input().release(
                stagePoint(opposite(event->position())), OPPOSITE_FINGER, shift(event));
        // Unlike a press, a release isn't checked against the stage, so a drag that ends on a band
        // still ends.
        m_application.input().release(stagePoint(event->position()), Input::MOUSE, shift(event));
    }
    void mouseMoveEvent(QMouseEvent* event) override
    {
        if (m_isTwoFingers)
            m_application.input().move(
                stagePoint(opposite(event->position())), OPPOSITE_FINGER, shift(event));
        m_application.input().move(stagePoint(event->position()), Input::MOUSE, shift(event));
    }
    void wheelEvent(QWheelEvent* event) override
    {
        // Touchpads send parts of notches.
        m_wheel += event->angleDelta().y();
        // The division drops the fraction towards zero, and the rest waits for the next event.
        // Three deltas of 50 make 150: one notch of 120, and 30 stay. Scrolling back works alike
        // with negative numbers.
        const int notches = m_wheel / QWheelEvent::DefaultDeltasPerStep;
        m_wheel -= notches * QWheelEvent::DefaultDeltasPerStep;
        if (notches != 0)
            m_application.input().turnWheel(stagePoint(event->position()), notches);
    }
    void touchEvent(QTouchEvent* event) override
    {
        // Walking a QHash gives its values, here our finger numbers and not Qt's point ids.
        if (event->type() == QEvent::TouchCancel)
            for (const int finger : std::exchange(m_fingers, {}))
                m_application.input().cancel(finger);
        for (const auto& point : event->points()) {
            const int finger = fingerOf(point);
            const QPointF position = stagePoint(point.position());
            if (point.state() == QEventPoint::Pressed)
                press(point.position(), finger);
            else if (point.state() == QEventPoint::Updated)
                m_application.input().move(position, finger);
            else if (point.state() == QEventPoint::Released) {
                m_application.input().release(position, finger);
                // Given back only after the release, which still needs the number. The next touch
                // can then take it.
                m_fingers.remove(point.id());
            }
        }
        event->accept();
    }

    void keyPressEvent(QKeyEvent* event) override
    {
        const bool control = event->modifiers() & Qt::ControlModifier;
        if (event->isAutoRepeat()) {
            KeyEvent key(KeyEvent::KEY_DOWN, codeOf(*event), characterOf(*event));
            key.shift = shift(event);
            key.control = control;
            m_application.input().repeatKey(key);
        } else
            m_application.pressKey(codeOf(*event), characterOf(*event), shift(event), control);
        // Repeats type as well. Backspace and enter can carry control characters as text, and
        // isPrint() keeps those out of the field.
        if (!event->text().isEmpty() && event->text().front().isPrint())
            m_application.input().type(event->text());
    }
    void keyReleaseEvent(QKeyEvent* event) override
    {
        // A held key can send releases between its repeats; passing them on would end the press
        // too early.
        if (!event->isAutoRepeat())
            m_application.releaseKey(
                codeOf(*event), characterOf(*event), shift(event), event->modifiers() & Qt::ControlModifier);
    }

    bool event(QEvent* event) override
    {
        if (event->type() == QEvent::Close) {
            // Keeps Qt from closing the window by itself; what follows is up to the application.
            event->ignore();
            m_application.close();
            return true;
        }
        // Accents typed as two keys, and what an on-screen keyboard writes.
        if (event->type() == QEvent::InputMethod)
            m_application.input().type(static_cast<QInputMethodEvent*>(event)->commitString());
        if (event->type() == QEvent::InputMethodQuery)
            static_cast<QInputMethodQueryEvent*>(event)->setValue(Qt::ImEnabled, m_writing);
        return QOpenGLWindow::event(event);
    }

private:
    void turn()
    {
        // The clock goes first, so that the steps below see the focus, the full-screen wish and
        // the hovered node as the program has just left them.
        const double wait = Clock::get().runTurn();
        if (const bool writing = bool(m_application.input().focus()); writing != m_writing) {
            // Set before update(), because that can make the platform send the query that event()
            // answers from this field.
            m_writing = writing;
            QGuiApplication::inputMethod()->update(Qt::ImEnabled);
            QGuiApplication::inputMethod()->setVisible(writing);
        }
        if (const bool fills = m_application.fillsScreen; fills != m_fillsScreen) {
            m_fillsScreen = fills;
            fills ? showFullScreen() : showNormal();
        }
        if (const Qt::CursorShape shape = cursorShape(); shape != cursor().shape())
            setCursor(shape);
        // At most a second, since a focus or cursor that changes between turns is noticed only
        // here. A wait of 16.2 ms becomes 17.
        m_turn.start(int(std::ceil(std::min(wait, 1000.0)))); // rounded down, it would turn idly for the rest
    }

    Qt::CursorShape cursorShape() const
    {
        const Ref<Node> hovered = m_application.input().hovered();
        // A text that can be written in wins over a button around it. With nothing hovered the
        // cast gives null and the arrow remains.
        if (const auto* text = dynamic_cast<TextInput*>(hovered.get()); text && text->takesFocus())
            return Qt::IBeamCursor;
        for (Ref<Node> node = hovered; node; node = node->parent())
            if (node->buttonMode())
                return Qt::PointingHandCursor;
        return Qt::ArrowCursor;
    }

    QRectF place() const { return stagePlace(QSizeF(size()) * devicePixelRatio()); }
    // At a ratio of 2 with a band of 100 pixels above, the logical point (50, 80) becomes (100,
    // 60).
    QPointF stagePoint(QPointF logical) const { return logical * devicePixelRatio() - place().topLeft(); }
    /// The bands beside the stage are nothing to press.
    void press(QPointF logical, int finger, bool shift = false)
    {
        const QPointF point = stagePoint(logical);
        if (QRectF({}, place().size()).contains(point))
            m_application.input().press(point, finger, shift);
    }
    /// Where the second finger is that a developer's mouse stands for: across the middle of the window.
    QPointF opposite(QPointF logical) const { return QPointF(width(), height()) - logical; }
    static bool shift(const QInputEvent* event) { return event->modifiers() & Qt::ShiftModifier; }

    /// Fingers are numbered from 0 in the order in which they touch; the first one acts as the mouse.
    int fingerOf(const QEventPoint& point)
    {
        // Takes the lowest number that is free: while 0 and 2 are down, the next finger is 1.
        if (!m_fingers.contains(point.id())) {
            int free = 0;
            while (m_fingers.values().contains(free))
                ++free;
            m_fingers.insert(point.id(), free);
        }
        return m_fingers.value(point.id());
    }

    // The number that fingerOf() gives to a second finger beside the first.
    static constexpr int OPPOSITE_FINGER = 1;

    Application& m_application;
    Callback<> m_start; // none once it was called
    QTimer m_turn;
    QHash<int, int> m_fingers;
    int m_wheel = 0;
    bool m_isTwoFingers = false;
    bool m_fillsScreen = false;
    bool m_writing = false; // the platform's input method knows that a text has the focus
    std::pair<uint64_t, uint64_t> m_shown; // what the window shows now
};

/// As large as told, or as large as the screen allows.
void show(QWindow& window, QSize size)
{
    constexpr int FRAME = 40; // what a desktop puts around it
    const QSize room = window.screen()->availableSize();
    window.resize(size.boundedTo(room));
    if (size.width() > room.width() || size.height() + FRAME > room.height())
        window.showMaximized();
    else
        window.show();
}

} // namespace

QRectF stagePlace(QSizeF window)
{
    constexpr double NARROWEST = 4.0 / 3;
    // A window of 1000 by 1201 gets a stage 750 high that starts at 225, leaving 226 below. At
    // 1600 by 900 the window's own height is the smaller one, and there are no bands. Whole pixels
    // keep the picture sharp.
    const double height = std::min(window.height(), std::ceil(window.width() / NARROWEST));
    return { 0, std::floor((window.height() - height) / 2), window.width(), height };
}

int runInWindow(Application& application, const QString& title, QSize size, const Callback<>& start)
{
    QCoreApplication::setAttribute(Qt::AA_SynthesizeMouseForUnhandledTouchEvents, false);
    Window window(application, start);
    window.setTitle(title);
    show(window, size);
    QObject::connect(
        qGuiApp, &QGuiApplication::applicationStateChanged, &window, [&](Qt::ApplicationState state) {
            // Told on each change of state, so the application is already inactive when SUSPEND
            // reaches it.
            application.activate(state == Qt::ApplicationActive);
            if (state == Qt::ApplicationSuspended)
                application.dispatch(Application::SUSPEND);
        });
    // Blocks until the program quits; the window is a local and has to live that long.
    return QGuiApplication::exec();
}
