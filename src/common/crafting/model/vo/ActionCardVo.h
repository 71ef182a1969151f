#pragma once

#include "common/crafting/model/vo/LootItemVo.h"

/// A kind of action card, from the catalogue: a bonus that a club plays in its matches.
class ActionCardVo : public Object {
public:
    explicit ActionCardVo(const QString& id = {})
        : id(id)
    {
    }

    FIELDS_OF(ActionCardVo)
    FIELD(QString, id);
    FIELD(QString, description);
    FIELD(QString, name);
    FIELD(QString, type); // such as `CraftingDefines::ACTIONCARD_TYPE_CHANCE`
    FIELD(QString, chanceType);
    FIELD(Ref<List<QString>>, moveTypes) = make<List<QString>>(); // that it fits; none: all
    FIELD(int, successFactor) = 0; // percent
    FIELD(int, redCardFactor) = 0;
    FIELD(int, injuryFactor) = 0;
    FIELD(int, rareness) = 0;
    int color
        = -1; // `CraftingDefines::ACTIONCARD_COLOR_BRONZE` and so on; -1 if the catalogue lacks the card
    FIELD(QString, imageUrl);
    FIELD(bool, isDefendingCard) = false;
    FIELD(bool, isAttackingCard) = false;
    bool isMyCard = true; // whose it was when it was last played
    FIELD(Ref<LootItems>, requiredLootItems) = make<LootItems>(); // one for each copy; unknown ones are empty

    static void describe(Description& d);
};

/// How many of it a player owns.
class InventoryActionCardVo : public Object {
public:
    FIELDS_OF(InventoryActionCardVo)
    FIELD(Ref<ActionCardVo>, actionCard);
    FIELD(int, count) = 0;

    static void describe(Description& d);
};

/// A place for a card in the line-up; it may be empty.
class ActionCardSlotVo : public Object {
public:
    QString actionCardType; // that it takes
    Ref<ActionCardVo> actionCard;
};

/// An order to craft a card.
class CraftingNotificationVo : public Object {
public:
    Ref<ActionCardVo> actionCard;
    Ref<LootItems> lootItems = make<LootItems>(); // the player's own, in the recipe's order
    int withPremiumMoney = 0; // for what is missing
};
