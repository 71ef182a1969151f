/*
 * Stands in for a social network by letting whoever plays choose a member from a JSON file. signIn
 * and openDialog both show a MemberQuestion and wrap the caller's handler, so that the choice is
 * reported in the form each of them uses. A cancelled question is reported too, with an empty
 * reference.
 */
#include "SimulatedNetwork.h"

#include "modules/main/Main.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/view/DialogMediator.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/data/Json.h"
#include "runtime/files/Files.h"
#include "runtime/locale/Texts.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

namespace {

/// Answers with the chosen member, or with none.
class MemberQuestion : public DialogMediator {
public:
    MemberQuestion(const QString& question, const List<>& members, const Callback<const Ref<Dict>&>& answer)
        : DialogMediator({})
        , m_answer(answer)
    {
        m_clip->write("headline", _("Simulated network"));
        m_clip->write("question", question);
        // The clip needs a button for each member, counted from 1: the first takes btnMember1.
        for (int i = 0; i < members.size(); ++i) {
            const auto member = members.at(i).as<Dict>();
            addButton(QString("btnMember%1").arg(i + 1), member->get<QString>("name"), member);
        }
        addButton("btnCancel", _("Cancel"), {});
    }

protected:
    void onRegister() override { open(m_clip, PopupDefines::USE_STAGE); }
    /// By the back key.
    void close() override { answer({}); }

private:
    void addButton(const QString& name, const QString& label, const Ref<Dict>& member)
    {
        m_widgets.add<Button>(m_clip->need(name), label)->clickSignal.add(this, [this, member] {
            answer(member);
        });
    }
    void answer(const Ref<Dict>& member)
    {
        // Named with its class, as the close() of this class calls answer and the two would call
        // each other forever. The dialog is closed before the handler runs.
        DialogMediator::close();
        m_answer(member);
    }

    const Callback<const Ref<Dict>&> m_answer;
    const Ref<Clip> m_clip = ClipLibrary::shared().make("MemberQuestion");
    Widgets m_widgets;
};

} // namespace

SimulatedNetwork::SimulatedNetwork(const QString& membersFile)
    : m_members(readJson(readFile(membersFile)).as<List<>>())
{
}

void SimulatedNetwork::signIn(
    const Handler& report, const Ref<Stage>&, const QStringList&, const Ref<WebView>&, const QString&)
{
    const auto answer = [report](const Ref<Dict>& member) { report(member, make<Dict>()); };
    Core::get(Main::NAME)->registerMediator(make<MemberQuestion>(_("Who signs in?"), *m_members, answer));
}

void SimulatedNetwork::openDialog(
    const QString&, const Handler& report, const Ref<Stage>&, const Ref<WebView>&, const Ref<Dict>&)
{
    // A member with the id "7" is reported as "to[0]" with the value "7"; the handler must allow
    // for the empty reference of a cancelled question.
    const auto answer = [report](const Ref<Dict>& member) {
        report(member ? make<Dict>(Dict { { "to[0]", member->get<QString>("id") } }) : Ref<Dict>());
    };
    Core::get(Main::NAME)->registerMediator(make<MemberQuestion>(_("Who is invited?"), *m_members, answer));
}
