#pragma once

#include "modules/team/model/vo/PlayerVo.h"

class GameItemVO;

/// A kind of training, from the catalogue.
class TrainingVo : public Object {
public:
    explicit TrainingVo(const QString& id = {})
        : id(id)
    {
    }

    FIELDS_OF(TrainingVo)
    FIELD(QString, id);
    FIELD(QString, itemId); // of the building
    Ref<GameItemVO> item; // the building where it is held; none: any
    FIELD(QString, name);
    FIELD(int, price) = 0; // standard money for each player
    FIELD(int, duration, .multiplied(1000)) = 0; // ms
    FIELD(int, defenseStrength) = 0; // what a player gains
    FIELD(int, offenseStrength) = 0;
    FIELD(int, midfieldStrength) = 0;
    FIELD(int, freshnessStrength) = 0; // above 0: it restores instead of training
    FIELD(QString, description);
    FIELD(int, color) = 0; // 0xRRGGBB
    FIELD(QString, thumbnailImageUrl);
    FIELD(bool, hasOriginalImage) = false;
    FIELD(QString, originalImageUrl);
    FIELD(int, trainingMax) = 0; // players whose base value is higher gain nothing

    double priceFor(int players) const { return double(players) * price; }

    static void describe(Description& d);
};

/// One run of a training: being filled, started, or over and open again.
class TrainingInstanceVo : public Object {
public:
    static constexpr int MAX_PLAYERS = 5;

    double startedTimestamp = -1; // server ms; -1 while it doesn't run
    double finishedTimestamp = -1;
    Ref<TrainingVo> training;
    const Ref<Players> players = make<Players>();
    bool isPending = false; // the backend was asked to start it
};

/// What a player has gained in a training or a match.
class TrainingResultVo : public Object {
public:
    FIELDS_OF(TrainingResultVo)
    FIELD(Ref<TrainingVo>, training);
    FIELD(Ref<PlayerVo>, player);
    FIELD(int, offense) = 0;
    FIELD(int, defense) = 0;
    FIELD(int, midfield) = 0;
    FIELD(int, freshness) = 0;
    bool isIncluded = false; // in the values that the player's record has by now

    static void describe(Description& d);
};
