/*
 * Keeps contents by tab name and puts one of them at a time into the container. A choice on the
 * strip reaches pick through the selection behaviour, and openTab then swaps the contents; a call
 * of openTab from outside takes the same way and moves the selection along. The list of names and
 * the map of contents are changed together, and showTabs passes the names on to the strip.
 */
#include "common/ui/components/TabUi.h"

TabUi::TabUi(const Ref<Container>& container, const Ref<ListUi>& tabList, const Ref<SoundPlayer>& changeSound,
    double maximumWidth, bool transformContent)
    : m_container(container)
    , m_tabList(tabList)
    , m_changeSound(changeSound)
    , m_maximumWidth(maximumWidth)
    , m_transformContent(transformContent)
{
    m_choice->selectSignal.add(this, &TabUi::pick);
    if (!tabList)
        return;
    auto behaviors = tabList->behaviors();
    behaviors.push_back(m_choice);
    tabList->setBehaviors(behaviors);
}

void TabUi::addTab(const QString& name, const Ref<Node>& content)
{
    if (!m_contents.emplace(name, content).second)
        return;
    m_tabNames->add(name);
    showTabs();
}

void TabUi::showTabs()
{
    if (!m_tabList)
        return;
    m_tabList->setData(m_tabNames);
    m_choice->setSelection(m_choice->selection()); // above tabs that have come
}

void TabUi::pick(const Value& picked)
{
    const auto name = picked.to<QString>();
    if (m_changeSound && name != m_currentTabName)
        m_changeSound->play();
    openTab(name);
}

void TabUi::openTab(const QString& name)
{
    const auto tab = m_contents.find(name);
    if (tab == m_contents.end() || name == m_currentTabName)
        return;
    closeTab();
    // The name is set before the selection: if that reports back to pick, the name is already
    // current, so no sound is played and nothing is opened twice.
    m_currentTabName = name;
    if (m_choice->selection() != std::vector<Value> { name })
        m_choice->setSelection({ name });
    const Ref<Node> content = tab->second;
    m_container->add(content);
    if (m_transformContent)
        undoContainerTransform(*content);
    tabChangeSignal.dispatch(name);
}

void TabUi::undoContainerTransform(Node& content) const
{
    // The inverse also brings a translation, so the content's own position is put back at the end.
    // A container scaled by 0.8 gives 1.25, and less 0.03 that makes 1.22.
    const QPointF position(content.x(), content.y());
    content.setTransform(m_container->transform().inverted());
    content.setScale(content.scaleY() - 0.03);
    content.setPosition(position.x(), position.y());
}

void TabUi::closeTab()
{
    if (m_currentTabName.isNull())
        return;
    const Ref<Node> content = m_contents.at(std::exchange(m_currentTabName, {}));
    if (content->parent() == m_container)
        m_container->remove(content);
}

/// The name is a copy: it may come from what changes here.
void TabUi::takeTab(QString name, bool reopens)
{
    if (!m_contents.contains(name))
        return;
    if (name == m_currentTabName) {
        closeTab();
        // Worked out while the name is still listed. Of A, B and C, taking A opens B and taking C
        // opens A; a lone tab gives 1, which is past the end, and nothing opens.
        const int next = m_tabNames->indexOf(name) == 0 ? 1 : 0;
        if (reopens && next < m_tabNames->size())
            openTab(m_tabNames->at(next));
    }
    m_tabNames->remove(name);
    m_contents.erase(name);
    showTabs();
}

void TabUi::removeAllTabs()
{
    // Goes through a copy, since takeTab removes from the list itself.
    for (const QString& name : std::vector(m_tabNames->items))
        takeTab(name, false);
    m_choice->setSelection({});
}

double TabUi::getTabWidth(const QString&) const
{
    return m_maximumWidth < 0 ? -1 : m_maximumWidth / m_tabNames->size();
}

void TabUi::dispose()
{
    m_choice->selectSignal.removeAll();
    tabChangeSignal.removeAll();
    m_container = nullptr;
    m_tabList = nullptr;
    m_changeSound = nullptr;
    m_contents.clear();
    m_tabNames = make<List<QString>>();
    m_currentTabName = {};
}
