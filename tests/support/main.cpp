#include "runtime/time/Clock.h"

#include <QGuiApplication>

#include <gtest/gtest.h>

/// All cases run without a display, and time passes only when a test lets it pass.
int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(argc, argv);
    testing::InitGoogleTest(&argc, argv);
    Clock::get().stepByHand();
    return RUN_ALL_TESTS();
}
