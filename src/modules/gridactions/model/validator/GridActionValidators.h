#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/utils/date/Formatters.h"
#include "modules/gridactions/model/validator/vo/GridActionResults.h"
#include "runtime/mvc/Core.h"

/// Decides whether an action may be done with an item of the shown grid, and names it for the player. Testers
/// who cheat may do more.
class IGridActionValidator : public Object {
public:
    using Item = Ref<GameItemInstanceVO>;

    explicit IGridActionValidator(const Ref<Core>& core)
        : m_core(core)
    {
    }

    virtual GridActionValidationResultVO isAllowed(const Item& item, bool isOwnGrid, bool isCheating) = 0;
    /// On the action's button.
    virtual QString getActionLabel(const Item&, bool /*isOwnGrid*/, bool /*isCheating*/) { return {}; }
    /// While it waits for its turn.
    virtual QString getQueueLabel(const Item&, bool /*isOwnGrid*/) { return {}; }
    virtual GridActionQueueResultVO isQueued(const Item&, bool /*isOwnGrid*/) { return {}; }

protected:
    template <class T> Ref<T> find() const { return m_core.lock()->proxy<T>(); }
    /// Counts the tags of the item's state, too.
    bool hasTag(const Item& item, const char* tag) const;
    bool canLeaveGrid(const Item& item) const;

private:
    const Weak<Core> m_core; // which holds it
};

class MoveActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
};

class RemoveActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
};

class InventoryActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
};

/// Whether the upgrade can be paid is another question, which its dialog answers.
class LevelUpActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
};

/// Collects what a building has produced, and leads other states on. A production can be collected early,
/// once it has run for ten minutes and brings anything at all.
class ChangeStateActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getQueueLabel(const Item& item, bool isOwnGrid) override;

private:
    TimeFormatter m_time;
};

/// Ends the construction at once, for premium money.
class FinishStateActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getActionLabel(const Item& item, bool isOwnGrid, bool isCheating) override;
    QString getQueueLabel(const Item& item, bool isOwnGrid) override;
};

/// Nothing can be placed with an item that stands already.
class PlaceItemActionValidator : public IGridActionValidator {
public:
    using IGridActionValidator::IGridActionValidator;
    GridActionValidationResultVO isAllowed(const Item& item, bool, bool) override { return { !item }; }
};
