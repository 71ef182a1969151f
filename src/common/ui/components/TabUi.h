#pragma once

#include "common/ui/behaviors/Selection.h"
#include "runtime/core/List.h"
#include "ui/components/ListUi.h"
#include "ui/components/SoundPlayer.h"

/// Shows one of several contents in a container, chosen by a strip of tabs.
///
/// The strip is a list of `TabItemRenderer`s whose layout has a margin of -10, so that they overlap.
class TabUi : public Object {
public:
    /// With `transformContent`, contents are shown as large as if the container had no transform of its own.
    explicit TabUi(const Ref<Container>& container, const Ref<ListUi>& tabList = {},
        const Ref<SoundPlayer>& changeSound = {}, double maximumWidth = -1, bool transformContent = false);

    /// The name of the tab that was opened.
    Signal<QString> tabChangeSignal;

    /// Opens nothing. A tab that is there already keeps its content.
    void addTab(const QString& name, const Ref<Node>& content);
    void openTab(const QString& name);
    /// In place of the open tab, the first of the others is opened.
    void removeTab(const QString& name) { takeTab(name, true); }
    void removeAllTabs();

    /// Null if none is open.
    const QString& currentTabName() const { return m_currentTabName; }
    const std::vector<QString>& tabNames() const { return m_tabNames->items; }
    /// The part of the strip's maximum width that each tab may have, for the `TabItemRenderer`s; -1 if there
    /// is none.
    double getTabWidth(const QString& name) const;

    /// The contents stay where they are.
    void dispose();

private:
    void pick(const Value& name);
    void closeTab();
    void takeTab(QString name, bool reopens);
    void showTabs();
    void undoContainerTransform(Node& content) const;

    Ref<Container> m_container;
    Ref<ListUi> m_tabList;
    Ref<SoundPlayer> m_changeSound;
    double m_maximumWidth;
    bool m_transformContent;
    Ref<ChoiceSelectionBehavior> m_choice = make<ChoiceSelectionBehavior>(false, false, true);
    Ref<List<QString>> m_tabNames = make<List<QString>>();
    std::map<QString, Ref<Node>> m_contents;
    QString m_currentTabName;
};
