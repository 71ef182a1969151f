/*
 * Tests the popups: info messages wait in a queue, while a new question replaces the one before
 * it. The fixture connects the popups to the back key by handing their notifications for adding
 * and removing a return signal on to MainProxy. Its messages and questions note both their
 * callback and their notification with the same data, so told() shows who was answered, how and in
 * which order. shown() reads the text on the screen, and is null without a popup.
 */
#include "modules/main/MainDefines.h"
#include "modules/main/MainProxy.h"
#include "modules/popups/PopupsFixture.h"
#include "runtime/app/Driver.h"
#include "runtime/text/TextField.h"

using namespace PopupDefines;

namespace {

/// With the back key's stack, and a player.
struct Messages : Popups {
    Messages()
    {
        core->registerProxy(back);
        back->setGameStarted(true);
        const auto body = [](const Notification& n) { return Handler(n.body); };
        // The helper is captured by value, as it is a local of the constructor and the observers
        // run later.
        core->observe(MainDefines::CMD_ADD_RETURN_BTN_SIGNAL,
            [=, this](const Notification& n) { back->addReturnSignal(body(n)); });
        core->observe(MainDefines::CMD_SPLICE_RETURN_BTN_SIGNAL,
            [=, this](const Notification& n) { back->spliceSignal(body(n)); });
        listen({ "Test::told", "Test::no" });
    }

    Ref<InfoPopupVo> message(const QString& text)
    {
        const auto message = make<InfoPopupVo>();
        message->message = text;
        message->confirmNotification = "Test::told";
        message->confirmData = text;
        message->confirmCallback = [this](const QString& data) { note("called " + data); };
        return message;
    }
    Ref<ConfirmationPopupVo> question(const QString& text)
    {
        const auto question = make<ConfirmationPopupVo>();
        question->message = text;
        question->confirmNotification = "Test::told";
        question->confirmData = text;
        question->confirmCallback = [this](const QString& data) { note("called " + data); };
        question->cancelNotification = "Test::no";
        question->cancelData = text;
        // Both answers note the same "called", so only the notification, Test::told or Test::no,
        // tells them apart.
        question->cancelCallback = question->confirmCallback;
        return question;
    }
    void inform(const Ref<InfoPopupVo>& message) { core->send(INFO_MESSAGE_OCCURED, message); }
    void ask(const Ref<ConfirmationPopupVo>& question) { core->send(INFO_CONFIRMATION_REQUIRED, question); }
    /// The text on the screen; none if there is no popup.
    QString shown(const QString& field = "message")
    {
        return player.has("PopupModule/message") ? player.find<TextField>("PopupModule/" + field)->text()
                                                 : QString();
    }

    Ref<MainProxy> back = make<MainProxy>();
    Driver player { Application::get() };
};

} // namespace

TEST_F(Messages, oneShowsAfterTheOther)
{
    const auto first = message("one\r\ntwo<br>three");
    // The data would otherwise repeat the text with its line breaks in the log.
    first->confirmData = "a";
    inform(first);
    inform(message("b"));
    inform(message("c"));
    EXPECT_EQ(shown(), "one\ntwo\nthree");
    EXPECT_EQ(shown("headlineTxt"), "INFO");
    player.tap("btnOk");
    EXPECT_EQ(shown(), "b");
    EXPECT_EQ(told(), "called a, told a");
    // The back key confirms a message just as the button does.
    back->callNextSignal();
    EXPECT_EQ(shown(), "c");
    // The body has to be the popup itself. The module isn't one, so "c" stays until its own popup
    // is named.
    core->send(INFO_CLOSE_INFO_POPUP, module);
    EXPECT_EQ(shown(), "c");
    core->send(INFO_CLOSE_INFO_POPUP, player.find("PopupModule/message")->parent());
    EXPECT_EQ(told(), "called b, told b, called c, told c");
    EXPECT_EQ(shown(), QString());
    EXPECT_EQ(back->returnSignalsLength(), 0);
    EXPECT_FALSE(core->hasMediator("InfoPopupMediator"));
}

TEST_F(Messages, aKeyEndsItsOwnMessageAlone)
{
    const auto waiting = message("please wait");
    waiting->isSticky = true;
    waiting->key = "wait";
    inform(message("a"));
    inform(waiting);
    // It is still waiting behind "a", yet it is confirmed and never reaches the screen.
    core->send(INFO_MESSAGE_CONCLUDED, "wait");
    EXPECT_EQ(told(), "called please wait, told please wait");
    EXPECT_EQ(shown(), "a");
    // Without a key the message on the screen ends.
    core->send(INFO_MESSAGE_CONCLUDED);
    inform(waiting);
    EXPECT_FALSE(player.has("btnOk"));
    core->send(INFO_MESSAGE_CONCLUDED, "other");
    EXPECT_EQ(shown(), "please wait");
    inform(waiting); // for something else
    // The same message was sent twice, and one conclusion with its key has to leave neither.
    core->send(INFO_MESSAGE_CONCLUDED, "wait");
    EXPECT_EQ(shown(), QString());
}

TEST_F(Messages, aCallbackMayAskForTheNextMessage)
{
    const auto first = message("a");
    first->confirmCallback = [this] { inform(message("from a")); };
    inform(first);
    inform(message("b"));
    player.tap("btnOk");
    // What a callback sends goes ahead of "b", although that has waited longer.
    EXPECT_EQ(shown(), "from a");
    player.tap("btnOk");
    EXPECT_EQ(shown(), "b");
    // There is no "called a" because the first message's callback was replaced above.
    EXPECT_EQ(told(), "told a, called from a, told from a");
}

TEST_F(Messages, areSeenAlsoWhileTheGameIsHidden)
{
    // Neither the game that hasn't started nor the invisible module may hold a message back.
    back->setGameStarted(false);
    module->setVisible(false);
    inform(message("We have a new stand!"));
    inform(message("Please reload"));
    player.tap("btnOk");
    EXPECT_EQ(player.find<TextField>("message")->text(), "Please reload");
    player.tap("btnOk");
}

TEST_F(Messages, aQuestionIsAnsweredOnce)
{
    ask(question("a"));
    EXPECT_EQ(shown("headlineTxt"), "CONFIRMATION");
    // The names mislead: btnOk is labelled No and cancels, btnCancel is labelled Yes and confirms.
    EXPECT_EQ(shown("btnOk/label") + shown("btnCancel/label"), "NoYes");
    player.tap("btnCancel");
    // A question sends its notification before the callback; a message does it the other way
    // round.
    EXPECT_EQ(told(), "told a, called a");
    ask(question("b"));
    player.tap("btnOk");
    EXPECT_EQ(told(), "no b, called b");
    ask(question("c"));
    inform(message("on top"));
    // Replaces "c" beneath the message. The first back key then confirms the message, the second
    // answers "d" with no.
    ask(question("d"));
    back->callNextSignal();
    back->callNextSignal();
    EXPECT_EQ(told(), "called on top, told on top, no d, called d")
        << "the one that was replaced has no answer";
    EXPECT_EQ(back->returnSignalsLength(), 0);
}

TEST_F(Messages, whatMakesAQuestionPointlessWithdrawsItAlone)
{
    const auto training = make<Object>();
    const auto abortable = question("a");
    abortable->abortNotification = "over";
    abortable->abortData = training;
    ask(abortable);
    // Another object than abortData, so the question stays.
    core->send("over", make<Object>());
    EXPECT_EQ(shown(), "a");
    ask(question("b"));
    // "a" has been replaced by now, and its abort must not take "b" away.
    core->send("over", training);
    EXPECT_EQ(shown(), "b");
    ask(abortable);
    core->send("over", training);
    EXPECT_EQ(shown(), QString());
    // Withdrawing is no answer: neither callback nor notification is heard, and the back key has
    // nothing left to do.
    EXPECT_EQ(told(), "");
    EXPECT_EQ(back->returnSignalsLength(), 0);
}
