#pragma once

#include <QSizeF>
#include <QString>

/// What the program takes the device for. The game asks these texts what it may do, so tests and settings may
/// change them.
struct Device {
    static Device& get();

    QString system = "Linux";
    QString manufacturer = "Linux";
    QString systemVersion; // numbers with points between them
    QString model = "Desktop";
    QString language; // a code such as "de"
    /// Whether it is a developer's: errors are shown with their call stacks, and the mouse can be two
    /// fingers.
    bool isDebugger = false;

    /// The window counts as the screen: layouts choose their scale by it.
    QSizeF screenSize() const;
    /// All facts as one URL-encoded text.
    QString description() const;

private:
    Device();
};
