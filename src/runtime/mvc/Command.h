#pragma once

#include "runtime/mvc/Notification.h"
#include "runtime/mvc/Notifier.h"

/// Handles one notification and is gone; it lives on while somebody holds one of its functions.
class Command : public Notifier {
public:
    virtual void execute(const Notification&) = 0;
    bool livesInItsFunctions() const override { return true; }
};
