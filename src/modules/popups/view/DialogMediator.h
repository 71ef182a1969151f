#pragma once

#include "modules/quests/model/vo/NpcVo.h"
#include "modules/sound/SoundVO.h"
#include "runtime/display/Node.h"
#include "runtime/mvc/Mediator.h"

/// What all dialogs have in common: the way onto the screen and off it, the back key, sounds and characters.
///
/// A dialog's mediator is made when its notification first comes (see `PopupMediator::mapMediator`), and
/// leaves the core when the dialog has closed.
class DialogMediator : public Mediator {
public:
    explicit DialogMediator(const QString& name);

protected:
    /// The type is one of `PopupDefines`. While the view is open, the back key calls `goBack`.
    void open(const Ref<Node>& view, const QString& type = {});
    /// For what has to be answered.
    void openWithoutBackKey(const Ref<Node>& view, const QString& type = {});
    bool isOpen() const { return bool(m_opened); }
    /// What the back key does.
    virtual void goBack() { close(); }
    /// Off the screen and out of the core.
    virtual void close();
    /// Off the screen alone: another one may follow.
    void takeOff();
    void leaveCore() const;

    /// Called when the mediator is registered and when the catalogue has loaded; each may be missing.
    virtual void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);
    /// Calls it again, for a view that was made later.
    void giveSounds();
    /// A character by key or id; none if it isn't known yet.
    Ref<NpcVo> npc(const QString& key) const;

    void onRegister() override { giveSounds(); }

private:
    Ref<Node> m_opened; // while it is open
    bool m_hasBackKey = false; // its function is on the back key's stack
};
