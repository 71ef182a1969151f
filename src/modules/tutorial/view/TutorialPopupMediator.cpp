/*
 * Shows a tutorial when one of its triggers is heard, unless it was seen or another is on screen.
 * show() derives the settings key from the notification and creates the view, whose end calls
 * close(). That in turn frees the place for the next tutorial and reports the key as finished.
 */
#include "modules/tutorial/view/TutorialPopupMediator.h"

#include "common/userdata/UserSettingsProxy.h"
#include "data/mapper/MappingUtil.h"
#include "modules/popups/PopupDefines.h"
#include "modules/tutorial/TutorialDefines.h"
#include "runtime/core/Reading.h"

TutorialPopupMediator::TutorialPopupMediator(const Triggers& triggers)
    : DialogMediator(NAME)
{
    // The lambda keeps its own copies, as it outlives the list of triggers.
    for (const auto& [notification, tutorial] : triggers)
        hear(notification, { this, [this, notification = notification, tutorial = tutorial] {
                                show(notification, tutorial);
                            } });
}

QString TutorialPopupMediator::keyOf(const QString& notification)
{
    // "TutorialDefines::INFO_LINE_UP_REPEAT_TUTORIAL" is cut to its last part, becomes
    // "infoLineUpRepeatTutorial" and, without "info", "LineUpRepeatTutorial".
    QString key = under_scoreToCamelCase(notification.section(':', -1).toLower());
    for (const char* kind : { "info", "cmd" })
        if (const auto place = key.indexOf(kind); place >= 0)
            key.remove(place, qsizetype(strlen(kind)));
    return key;
}

void TutorialPopupMediator::show(const QString& notification, const Ref<TutorialVo>& tutorial)
{
    const QString key = keyOf(notification);
    const bool isRepeat = notification.contains("REPEAT_TUTORIAL");
    const Value seen = find<UserSettingsProxy>()->getValue(key);
    // The texts "false" and "0" count as unseen, even where truth() would accept them. An open
    // tutorial blocks repeats too.
    if (m_view || (!isRepeat && truth(seen) && seen.toString() != "false" && seen.toString() != "0"))
        return;
    m_key = key;
    m_view = make<TutorialUi>(tutorial, Callback<>(this, &TutorialPopupMediator::close));
    open(m_view->displayObject(), PopupDefines::POPUP_TYPE_TUTORIAL);
}

void TutorialPopupMediator::close()
{
    takeOff();
    m_view = nullptr;
    // m_key belongs to the trigger, so finishing a repeat doesn't touch the setting of the
    // screen's own trigger.
    send(TutorialDefines::CMD_FINISH_TUTORIAL, m_key);
}
