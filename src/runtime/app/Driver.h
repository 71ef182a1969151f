#pragma once

#include "runtime/app/Application.h"

#include <QImage>
#include <QSet>

/// The topmost visible node at the end of a path, on the application's stage or on the GPU's; none if it
/// isn't there. See `Driver::find`.
Ref<Node> findShown(Application& application, const QString& path);

/// Plays as a person does, without a window: finds what is in both trees, presses, drags, types, waits and
/// looks. Time is stepped by hand; answers from outside are waited for.
class Driver {
public:
    explicit Driver(Application& application, QSizeF stageSize = { 1366, 768 });
    virtual ~Driver() = default;

    /// How long the player waits for something, in milliseconds of the game, unless told otherwise.
    double patience = 60'000;
    /// What the player also does while waiting for something, and before each step.
    std::function<void()> meanwhile = [] {};

    /// The topmost visible node at the end of a path such as "Hud/shop": each part is the name of a node, of
    /// its class or of its clip's symbol, anywhere below the part before. "Row[2]" is the third one that is
    /// met in reading order. An error that shows what is there if it isn't found.
    Ref<Node> find(const QString& path);
    template <class T> Ref<T> find(const QString& path) { return find(path).template as<T>(); }
    bool has(const QString& path) { return bool(findShown(m_application, path)); }

    void tap(const QString& path);
    void tap(QPointF position);
    /// As soon as a person could: when the node has come, stands still, isn't switched off and nothing lies
    /// over it.
    void tapSoon(const QString& path);
    void drag(const QString& path, QPointF way);
    void drag(QPointF from, QPointF to);
    /// Two fingers move apart or together around a point.
    void pinch(QPointF centre, double fromDistance, double toDistance);
    void turnWheel(const QString& path, int notches);
    void type(const QString& text);
    void pressKey(int keyCode, int characterCode = 0);

    /// Lets game time pass.
    virtual void wait(double milliseconds);
    /// Lets time pass until it holds; false if it doesn't within so much time, or if something goes wrong in
    /// the program.
    bool waitUntil(const std::function<bool()>& condition, double milliseconds);
    bool waitUntil(const std::function<bool()>& condition) { return waitUntil(condition, patience); }
    /// Waits for a node; an error if it doesn't come.
    Ref<Node> waitFor(const QString& path, double milliseconds);
    Ref<Node> waitFor(const QString& path) { return waitFor(path, patience); }

    QImage picture();
    void savePicture(const QString& file);
    /// The visible nodes with their names, classes and texts, as an indented text.
    QString tree();
    /// Reports texts on the screen that don't fit their fields as mistakes, each once. Whoever taps or takes
    /// a picture looks too.
    void look();

    /// Follows steps such as "tap Hud/shop", one a line; see `tools/look --help`.
    void follow(const QString& steps);
    /// A step of the program's own; it is given what follows the word.
    void addStep(const QString& word, const std::function<void(const QString&)>& take)
    {
        m_steps[word] = take;
    }

private:
    static QPointF centre(const Ref<Node>& node);

    Application& m_application;
    QHash<QString, std::function<void(const QString&)>> m_steps;
    QSet<QString> m_misfits; // that were reported
};
