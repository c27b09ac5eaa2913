#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Handler.h"
#include "view/shapes/WaitSign.h"

class CommandBase;
class Control;
class ValueDict;

/**
 * A command, what shows that it is under way, and who hears of its end:
 *
 *     request(this, new ApplyCommand(id)).waitOn(m_btn).disables(m_btn).then(&ApplyView::applied);
 *
 * `then` or `send` comes last and sends it. However it ends, signs and flags go before a handler runs: with a
 * success, a refusal, a time-out, a lost connection, as a dropped double, or in a command that calls nobody
 * back. The handlers are the owner's, who is kept until then and hears also when it has left the stage;
 * `NetController::cancelForTarget` does not reach them.
 */
class [[nodiscard]] ViewRequest
{
public:
    ViewRequest(RefObject* owner, CommandBase* command);
    ~ViewRequest();
    ViewRequest(const ViewRequest&) = delete;

    // One sign: see WaitSign.
    [[nodiscard]] ViewRequest& waitOn(Node* node, int maskOpacity = WaitSign::usualMask);
    [[nodiscard]] ViewRequest& spinIn(Node* holder, float tabletScale = 1);
    [[nodiscard]] ViewRequest& waitOnScreen();
    /** After a success the button is the handler's business; after anything else it is enabled again. */
    [[nodiscard]] ViewRequest& disables(Control* button);
    /** A member of the owner, true until the end. */
    [[nodiscard]] ViewRequest& sets(bool& isWaiting);
    /** Disables it, too, but a refusal leaves it so, mostly until the page is opened again. */
    [[nodiscard]] ViewRequest& locks(Control* button);

    /** Every end but a success, with what the command told: as a rule a NetResult; null when it told nothing.
     */
    [[nodiscard]] ViewRequest& orElse(Handler<RefObject*> failed);

    /** Only a success comes here: with the reply's "params", never null. */
    void then(Handler<ValueDict*> succeeded);
    /** Only a success comes here: with the whole NetResult. */
    void then(Handler<RefObject*> succeeded);
    /**
     * For what closes, opens or leads elsewhere: the same, but only while the player is still where he asked.
     * The owner's popup must be the one on top; where it lies in none, what was on top then, in the same
     * scene. What changes records belongs into the command, which always hears.
     */
    void thenHere(Handler<ValueDict*> succeeded);
    void thenHere(Handler<RefObject*> succeeded);
    void send();

private:
    class Wait;

    CCSafeObject<CommandBase> m_command;
    CCSafeObject<Wait> m_wait;
};

/** For `orElse`, and for what `postWhenFailed` hands on: nobody has answered, so it was no refusal. */
bool isLostAnswer(RefObject* told);

/** Takes over a command that was made with `new`. */
inline ViewRequest request(RefObject* owner, CommandBase* command)
{
    return {owner, command};
}
