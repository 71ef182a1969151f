#pragma once

#include "modules/gridactions/model/validator/GridActionValidators.h"

/// Training, in the own club.
class CustomOverlayActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item&, bool isOwnGrid, bool) override
    {
        return { isOwnGrid };
    }
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getQueueLabel(const Item&, bool) override { return ""; }
};

/// A match against the club that is visited.
class FriendlyMatchActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
};

/// A bet on the next match of the club that is visited.
class BetActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item&, bool isOwnGrid, bool) override
    {
        return { !isOwnGrid };
    }
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
};
