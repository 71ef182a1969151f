#pragma once

#include "modules/quests/model/vo/NpcVo.h"
#include "runtime/core/Handler.h"
#include "runtime/display/Node.h"

/// Asks for a message with one button.
class InfoPopupVo : public Object {
public:
    QString message; // "\r\n" and "<br>" begin a new line
    QString headline;
    QString subHeadline;
    Ref<NpcVo> npc; // in the header; none for the reporter
    bool useStage = false; // above all other popups
    // When it has closed, whichever way.
    QString confirmNotification;
    Value confirmData;
    bool isSticky = false; // without a button
    Ref<Node> popupUiItem; // stands left of the button
    Handler confirmCallback; // gets `confirmData`
    QString key; // by which `INFO_MESSAGE_CONCLUDED` can end this message alone

    static void describe(Description& d)
    {
        d.field("message", &InfoPopupVo::message);
        d.field("headline", &InfoPopupVo::headline);
        d.field("subHeadline", &InfoPopupVo::subHeadline);
        d.field("npc", &InfoPopupVo::npc);
        d.field("useStage", &InfoPopupVo::useStage);
        d.field("confirmNotification", &InfoPopupVo::confirmNotification);
        d.field("confirmData", &InfoPopupVo::confirmData);
        d.field("isSticky", &InfoPopupVo::isSticky);
    }
};

/// Asks a question with "Yes" and "No"; the back key is a "No".
class ConfirmationPopupVo : public Object {
public:
    QString message;
    QString headline;
    QString npc; // id or key of the character in the header; none for the trainer
    bool useStage = false; // above all other popups, and the loading screen
    /// The question is withdrawn without an answer when this notification comes with this body.
    QString abortNotification;
    Value abortData;
    Handler confirmCallback; // gets `confirmData`
    QString confirmNotification;
    Value confirmData;
    Handler cancelCallback;
    QString cancelNotification;
    Value cancelData;

    static void describe(Description& d)
    {
        d.field("message", &ConfirmationPopupVo::message);
        d.field("headline", &ConfirmationPopupVo::headline);
        d.field("npc", &ConfirmationPopupVo::npc);
        d.field("abortNotification", &ConfirmationPopupVo::abortNotification);
        d.field("abortData", &ConfirmationPopupVo::abortData);
        d.field("confirmNotification", &ConfirmationPopupVo::confirmNotification);
        d.field("confirmData", &ConfirmationPopupVo::confirmData);
        d.field("cancelNotification", &ConfirmationPopupVo::cancelNotification);
        d.field("cancelData", &ConfirmationPopupVo::cancelData);
    }
};
