#pragma once

#include "modules/quests/model/vo/NpcVo.h"
#include "runtime/core/Handler.h"
#include "runtime/display/Node.h"

/// Asks for a message with one button.
class InfoPopupVo : public Object {
public:
    FIELDS_OF(InfoPopupVo)
    FIELD(QString, message); // "\r\n" and "<br>" begin a new line
    FIELD(QString, headline);
    FIELD(QString, subHeadline);
    FIELD(Ref<NpcVo>, npc); // in the header; none for the reporter
    FIELD(bool, useStage) = false; // above all other popups
    // When it has closed, whichever way.
    FIELD(QString, confirmNotification);
    FIELD(Value, confirmData);
    FIELD(bool, isSticky) = false; // without a button
    Ref<Node> popupUiItem; // stands left of the button
    Handler confirmCallback; // gets `confirmData`
    QString key; // by which `INFO_MESSAGE_CONCLUDED` can end this message alone

    static void describe(Description& d);
};

/// Asks a question with "Yes" and "No"; the back key is a "No".
class ConfirmationPopupVo : public Object {
public:
    FIELDS_OF(ConfirmationPopupVo)
    FIELD(QString, message);
    FIELD(QString, headline);
    FIELD(QString, npc); // id or key of the character in the header; none for the trainer
    bool useStage = false; // above all other popups, and the loading screen
    /// The question is withdrawn without an answer when this notification comes with this body.
    FIELD(QString, abortNotification);
    FIELD(Value, abortData);
    Handler confirmCallback; // gets `confirmData`
    FIELD(QString, confirmNotification);
    FIELD(Value, confirmData);
    Handler cancelCallback;
    FIELD(QString, cancelNotification);
    FIELD(Value, cancelData);

    static void describe(Description& d);
};
