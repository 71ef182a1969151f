#include "modules/quests/view/ui/QuestDetailUi.h"

#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Random.h"
#include "runtime/locale/Texts.h"
#include "ui/components/layout/Columns.h"

namespace {

/// A task, and how often it is done.
class QuestTaskInstanceRenderer : public AbstractRenderer {
public:
    QuestTaskInstanceRenderer()
        : AbstractRenderer(ClipLibrary::shared().make("QuestLogItem"))
    {
    }

protected:
    void render(const Value& item) override
    {
        const auto instance = item.as<QuestTaskInstanceVo>();
        if (!instance)
            return;
        const auto clip = displayObject().as<Clip>();
        const auto& task = *instance->questTask;
        clip->goToAndStop(instance->isTaskFinished ? "_finished" : "_active");
        clip->write("labels.label1", task.name);
        clip->write("labels.label2",
            numberText(std::min<double>(instance->currentAmount, task.amount)) + "/"
                + numberText(task.amount));
    }
};

} // namespace

QuestDetailUi::QuestDetailUi()
    : m_clip(ClipLibrary::shared().make("QuestTaskOverview"))
    , m_clickSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_voice(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header")))
    , m_skip(
          m_widgets.add<IconButton>(m_clip->need("btnSkip"), _("skip"), "premium_money", true, m_clickSound))
    , m_continue(m_widgets.add<Button>(m_clip->need("btnContinue"), _("Create your club"), m_clickSound))
    , m_tasks(m_widgets.add<ListUi>(m_clip->need<Container>("taskList"), make<QuestTaskInstanceRenderer>,
          make<VLayout>(-1, 10), 420, 200))
    , m_npc(m_widgets.add<ImageRenderer>(
          "taskOverlayImageUrl", m_clip->need<Container>("npc"), ImageRenderer::Size(), -1))
{
    m_header->setEnableSubheader(false);
    m_clip->write("tfHeaderTask", _("Task"));
    m_skip->clickSignal.add(this, [this] { skipSignal.dispatch(); });
    m_continue->clickSignal.add(this,
        [this](const Ref<Button>& button, PointerEvent& event) { closeSignal().dispatch(button, event); });
    m_npc->imageUpdateSignal.add(this, [](const Ref<ImageRendererBase>&, const Ref<Node>& image) {
        if (image)
            image->setY(-image->height());
    });
}

void QuestDetailUi::setQuest(const QuestVo& quest)
{
    const auto listed = make<List<Ref<QuestTaskInstanceVo>>>();
    for (const auto& instance : *quest.taskInstances)
        if (!instance->questTask->name.isEmpty())
            listed->add(instance);
    m_clip->goToAndStop(listed->isEmpty() ? 2 : 1);
    m_tasks->setData(listed);
    m_header->setHeadline(quest.name);
    m_header->setNpc(quest.npc);
    m_npc->setData(quest.npc);
    m_clip->write("labelDescription", quest.description);
    m_continue->setVisible(quest.asksForTeam());
    m_skip->setVisible(quest.premiumToSkip > 0);
}

void QuestDetailUi::speak(const Ref<NpcVo>& npc)
{
    if (npc && npc->sounds && !npc->sounds->isEmpty())
        m_voice->play(npc->sounds->at(int(randomNumber() * npc->sounds->size())));
}

void QuestDetailUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_clickSound->setSound(click);
    m_header->setSound(close);
}
