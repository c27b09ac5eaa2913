/*
 * Sends a command and tidies up after it however it ends. The chained calls of ViewRequest record
 * signs, locks and handlers in a Wait, which send makes the target of the command's two callbacks.
 * The first end to arrive removes the signs, releases the locks and then calls a handler; later
 * ones find m_hasEnded set and do nothing. If neither callback comes, the destructor of Wait ends
 * it as a refusal.
 */
#include "view/shapes/Request.h"

#include "Ext/CCAsyncTask.h"
#include "Ext/CCCommonUtils.h"
#include "Net/command/CommandBase.h"
#include "controller/GameController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Control.h"
#include "view/popup/PopupBaseView.h"

#include <optional>
#include <vector>

namespace
{
/** Where the player is: the popup on top, and the scene below. */
class Place
{
public:
    Place() = default;
    // Climbs from the owner to the nearest popup around it. An owner that is no node, lies in no
    // popup, or whose popup is not running gets the popup that is on top now.
    static Place of(RefObject* owner)
    {
        Place place;
        place.m_scene = currentScene();
        auto* node = dynamic_cast<Node*>(owner);
        while (node && !dynamic_cast<PopupBaseView*>(node))
            node = node->getParent();
        // One that is not open yet will be, with the reply.
        place.m_popup = node && node->isRunning() ? static_cast<PopupBaseView*>(node) : onTop();
        return place;
    }
    bool isStillThere() const { return m_popup == onTop() && m_scene == currentScene(); }

private:
    static PopupBaseView* onTop() { return PopupViewController::getInstance()->getCurrentPopupView(); }
    static int currentScene() { return SceneController::getInstance()->currentSceneId; }

    // Holding the popup keeps its address from being used again, so isStillThere cannot mistake a
    // newer popup for it.
    CCSafeObject<PopupBaseView> m_popup;
    int m_scene = 0;
};
} // namespace

/** The target of both callbacks, so it lives as long as the command can still call one. */
class ViewRequest::Wait : public RefObject
{
public:
    ~Wait() override
    {
        // Getting past this means that neither callback was called, as when the command was
        // dropped. Signs and locks still have to be taken back.
        if (m_hasEnded)
            return;
        end(End::refusal);
        // Not now: the command is being taken out of a list, and the handler may send another.
        if (failed)
            CCAsyncTask::sharedTaskManager()->push(ObjectCallback::create(owner, failed));
    }

    /** Some commands leave the reading of an error to their success callback. */
    void onSuccess(RefObject* told)
    {
        auto* result = dynamic_cast<NetResult*>(told);
        ValueDict* params = CCCommonUtils::castDict(result ? result->getData() : nullptr);
        // An error can stand in the result's code or in the text of the params. The same object
        // goes on to onFailure, which can then still tell a lost answer from a refusal.
        if ((result && result->getErrorCode() != NetResult::success) || !params->getText("errorCode").empty())
            return onFailure(told);
        if (m_hasEnded)
            return;
        // Comes before the question of place: a player who has moved on loses only the handler,
        // while signs and locks are cleared all the same.
        end(End::success);
        if (askedAt && !askedAt->isStillThere())
            return;
        // A single then sets one of these two and a plain send neither, so an unset handler has to
        // bear being called.
        takesParams(owner, params);
        takesResult(owner, told);
    }

    void onFailure(RefObject* told)
    {
        if (m_hasEnded)
            return;
        end(isLostAnswer(told) ? End::lost : End::refusal);
        failed(owner, told);
    }

    CCSafeObject<RefObject> owner;
    Handler<ValueDict*> takesParams;
    Handler<RefObject*> takesResult;
    Handler<RefObject*> failed;
    WaitSign sign;
    std::optional<Place> askedAt;
    bool coversScreen = false;
    /** A button or a flag. */
    struct Lock
    {
        // Weak, because the button may be gone with its page before the reply comes.
        WeakRef<Control> button;
        // Written to at the end, so it must live until then; a member of the owner does, since the
        // owner is held here.
        bool* flag = nullptr;
        bool outlastsRefusal = false;
    };
    std::vector<Lock> locks;

private:
    enum class End
    {
        success,
        refusal,
        lost
    };

    void end(End how)
    {
        // Set first, so that nothing called from here on can end the request a second time.
        m_hasEnded = true;
        sign.remove();
        if (coversScreen)
            GameController::getInstance()->removeWaitInterface();
        for (const Lock& lock : locks)
        {
            // A button from locks stays disabled after a refusal, but a lost answer frees it, so
            // the player can try again.
            if (how == End::refusal && lock.outlastsRefusal)
                continue;
            if (lock.flag)
                *lock.flag = false;
            // After a success the flag is cleared but the button stays disabled, until the handler
            // decides.
            if (lock.button && how != End::success)
                lock.button->setEnabled(true);
        }
    }

    bool m_hasEnded = false;
};

bool isLostAnswer(RefObject* told)
{
    auto* result = dynamic_cast<NetResult*>(told);
    return result && result->getErrorCode() == NetResult::noReply;
}

ViewRequest::ViewRequest(RefObject* owner, CommandBase* command) : m_command(command), m_wait(new Wait)
{
    // Both objects were made with new and carry a reference from that; the members hold their own,
    // so the first one is given up here.
    command->release();
    m_wait->release();
    m_wait->owner = owner;
}

// Defined here because Wait is only declared in the header, and destroying m_wait needs the whole
// type.
ViewRequest::~ViewRequest() = default;

ViewRequest& ViewRequest::waitOn(Node* node, int maskOpacity)
{
    m_wait->sign.showOn(node, maskOpacity);
    return *this;
}

ViewRequest& ViewRequest::spinIn(Node* holder, float tabletScale)
{
    m_wait->sign.spinIn(holder, tabletScale);
    return *this;
}

ViewRequest& ViewRequest::waitOnScreen()
{
    GameController::getInstance()->showWaitInterface();
    m_wait->coversScreen = true;
    return *this;
}

ViewRequest& ViewRequest::disables(Control* button)
{
    if (button)
        button->setEnabled(false);
    // Added even for a null button, because locks marks the last entry and would otherwise hit
    // another one or an empty list.
    m_wait->locks.push_back({.button = button});
    return *this;
}

ViewRequest& ViewRequest::sets(bool& isWaiting)
{
    isWaiting = true;
    m_wait->locks.push_back({.flag = &isWaiting});
    return *this;
}

ViewRequest& ViewRequest::locks(Control* button)
{
    (void)disables(button);
    m_wait->locks.back().outlastsRefusal = true;
    return *this;
}

ViewRequest& ViewRequest::orElse(Handler<RefObject*> failed)
{
    m_wait->failed = failed;
    return *this;
}

void ViewRequest::then(Handler<ValueDict*> succeeded)
{
    m_wait->takesParams = succeeded;
    send();
}

void ViewRequest::then(Handler<RefObject*> succeeded)
{
    m_wait->takesResult = succeeded;
    send();
}

void ViewRequest::thenHere(Handler<ValueDict*> succeeded)
{
    // Noted just before sending, so the place is the one from which the player asked.
    m_wait->askedAt = Place::of(m_wait->owner);
    then(succeeded);
}

void ViewRequest::thenHere(Handler<RefObject*> succeeded)
{
    m_wait->askedAt = Place::of(m_wait->owner);
    then(succeeded);
}

void ViewRequest::send()
{
    // The callbacks hold the Wait, which therefore outlives this ViewRequest, often a temporary
    // that is gone after the statement. They are set before sending, so that an early end finds
    // them.
    m_command->setSuccessCallback(ObjectCallback::create(m_wait, &Wait::onSuccess));
    m_command->setFailCallback(ObjectCallback::create(m_wait, &Wait::onFailure));
    m_command->send();
}
