/*
 * Sets up the tutorials and the help pages when the module starts. The startup command builds four
 * tutorials and hands them to one TutorialPopupMediator, together with the notifications that show
 * them. When a tutorial ends, the mediator sends CMD_FINISH_TUTORIAL with a settings key, and the
 * command registered for it stores that key as seen. The mediator reads the same setting before it
 * shows a tutorial by itself, so the two must agree on the key and on what its value means.
 */
#include "modules/tutorial/TutorialModule.h"

#include "common/crafting/CraftingDefines.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/tutorial/FAQCommands.h"
#include "modules/tutorial/TutorialDefines.h"
#include "modules/tutorial/view/TutorialPopupMediator.h"
#include "runtime/locale/Texts.h"

namespace {

// Runs when TutorialPopupMediator closes a tutorial, be it played to its end or skipped through.
class FinishTutorialCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // The body is the key from TutorialPopupMediator::keyOf(), and the mediator's show() takes
        // the stored true for "seen". Storing an untrue value, or the texts "false" or "0", would
        // bring the tutorial back at the next opening.
        find<UserSettingsProxy>()->setValue(notification.body.toString(), true);
    }
};

// Headlines and messages belong together by their position, and TutorialUi puts pair n into the
// clip's child "textMc" plus n. "Talent" thus lands in textMc1 and "Sell" in textMc4. Whoever
// moves an entry in one list must move it in the other, and match the order of the clip's steps.
Ref<TutorialVo> explainSquad()
{
    // The name is the class of the clip in the clip library. It must match the library letter by
    // letter, whatever the function here is called.
    return make<TutorialVo>("TransferMarketTutorial",
        QStringList { _("Talent"), _("Skills"), _("Contracts"), _("Sell") },
        QStringList { _("... is an indicator for the future development of your player. The higher the "
                        "talent, the faster the development."),
            _("... shows the current talent of your pro. It's classified into Average, Attack, Midfield and "
              "Defense."),
            _("... from nothing nothing comes! Your player is gonna cost you a certain amount of contracts "
              "per match."),
            _("... should he be too old, too expensive, or not talented enough, you may sell him with this "
              "button.") });
}

// Six steps. The clip's labels, not these lists, decide how many steps are played: a step beyond
// the lists runs without new texts.
Ref<TutorialVo> explainLineup()
{
    return make<TutorialVo>("LineupTutorial",
        QStringList { _("Player Selection"), _("Player set to lineup"), _("Team Strength"),
            _("Freshness and Team Spirit"), _("Players"), _("Expenses per Game") },
        QStringList { _("... select a player and place him in the team lineup of your choice."),
            _("... set the selected Player for the current team lineup."),
            _("... shows the strength of your current team."),
            _("... take care that your team is motivated and fresh. Your team strength rises and falls with "
              "those values!"),
            _("... it's just how it is - a game of football needs 11 players. Your team has to be complete "
              "for the next match!"),
            _("... here you can see how many contracts the current team lineup will cost you.") });
}

// The message for "Name" is empty on purpose of the layout: TutorialUi::showTexts() then centres
// the headline in its box. The empty entry must stay, or the messages for "Type" and "Strength"
// would move up by one step.
Ref<TutorialVo> explainCrafting()
{
    return make<TutorialVo>("CraftingTutorial",
        QStringList { _("Collected Items"), _("Create Card"), _("Name"), _("Type"), _("Strength") },
        QStringList {
            _("... here you can find all your collected items, which you need to create Action Cards."),
            _("... the 3 icons show which items are needed to create that Action Card."), "",
            _("... shows for what action this card is bringing a bonus."),
            _("... the color shows how big the advantage is that this card will bring.") });
}

// The spelling of the clip's name is part of the look-up, so it can't be corrected here alone.
Ref<TutorialVo> explainTactics()
{
    return make<TutorialVo>("TakticTutorial",
        QStringList { _("Commitment"), _("Orientation"), _("Card Stash"), _("Cards to use") },
        QStringList {
            _("... increases your team's strength, but also increases the probability of penalties."),
            _("... a simple example: if your orientation is more defensive, your team loses attack strength "
              "but is stronger in the defense."),
            _("... here you find all Action Cards that you currently possess."),
            _("... you can add selected Action Cards to use in the next match. Drag and drop cards into the "
              "fields above.") });
}

class TutorialStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // Each tutorial is built once and shared by two triggers. That works because a TutorialVo
        // can't change after its construction.
        const auto squad = explainSquad(), crafting = explainCrafting(), lineup = explainLineup(),
                   tactics = explainTactics();
        // The first four triggers show a tutorial only until it was seen. The last four have
        // REPEAT_TUTORIAL in their names, which the mediator looks for in order to show them
        // regardless of the setting.
        core()->registerMediator(make<TutorialPopupMediator>(TutorialPopupMediator::Triggers {
            { TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED, squad },
            { CraftingDefines::INFO_LOOT_ITEM_CRAFTING_REQUIRED, crafting },
            { TeamDefines::INFO_LINEUP_CHANGE_REQUESTED, lineup },
            { TeamDefines::INFO_TACTIC_CHANGE_REQUESTED, tactics },
            { TutorialDefines::INFO_CRAFTING_REPEAT_TUTORIAL, crafting },
            { TutorialDefines::INFO_LINE_UP_REPEAT_TUTORIAL, lineup },
            { TutorialDefines::INFO_TACTICS_REPEAT_TUTORIAL, tactics },
            { TutorialDefines::INFO_TRANSFER_MARKET_REPEAT_TUTORIAL, squad },
        }));
        registerHelpPages(*core());
        core()->registerCommand<FinishTutorialCommand>(TutorialDefines::CMD_FINISH_TUTORIAL);
    }
};

} // namespace

// Hands out the class rather than an instance, so the command itself can stay in the anonymous
// namespace.
const Class* TutorialModule::getStartupCommand() const { return &Class::of<TutorialStartupCommand>(); }
