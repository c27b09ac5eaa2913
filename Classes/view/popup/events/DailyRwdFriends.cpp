/*
 * Carries the sign-in from the social account to the claim of the day, driven by notices. A login
 * is checked against the bound account and then bound; the notice of the binding asks for both
 * friend lists, and each list that arrives renews the choice of friends. Once the result of a
 * request to friends is in, its id is recorded and the reward claimed. The observers last as long
 * as the object, from constructor to destructor.
 */
#include "view/popup/events/DailyRwdView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/SocialAccount.h"
#include "Net/command/GoldMineCommands.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "model/FBFriendInfo.h"
#include "model/FriendChoice.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

// What the daily sign-in does with the social network: it binds the account that logs in, chooses friends to
// ask, and claims the day once they were asked. The answers come from the shell, also while the panel is off
// the stage.

namespace
{
CCSafeNotificationCenter* center()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}

// Friends start out selected, so that the player has to take out those who should not be asked.
void addFriend(ValueArray* list, const std::string& id, const std::string& name)
{
    FBFriendInfo* made = FBFriendInfo::create();
    made->fbId = id;
    made->name = name;
    made->selected = true;
    list->add(made);
}
} // namespace

DailyRwdView::DailyRwdView()
{
    center()->addObserver(this, &DailyRwdView::afterGetFriendsInfo, FBUtilies::friendsList);
    center()->addObserver(this, &DailyRwdView::getInviteFriends, FBUtilies::invitableFriends);
    center()->addObserver(this, &DailyRwdView::loginSuccess, FBUtilies::loginSucess);
    center()->addObserver(this, &DailyRwdView::bindSuccess, "UserBindOK");
    center()->addObserver(this, &DailyRwdView::getRequestFriends, FBUtilies::requestResult);
}

DailyRwdView::~DailyRwdView()
{
    // Has to name the same notices as the constructor, or the center would keep an observer that
    // no longer exists.
    for (const char* notice : {FBUtilies::friendsList, FBUtilies::invitableFriends, FBUtilies::loginSucess,
                               "UserBindOK", FBUtilies::requestResult})
        center()->removeObserver(this, notice);
}

// Friends

void DailyRwdView::afterGetFriendsInfo(RefObject* friends)
{
    // Only a notice that brings a list replaces the friends held so far; without one, takeFriends
    // turns to the stored text.
    if (dynamic_cast<ValueArray*>(friends))
        m_installFriends->clear();
    takeFriends(friends, "installFriendsInfo", GlobalData::shared()->friendsInfo, m_installFriends);
}

void DailyRwdView::getInviteFriends(RefObject* friends)
{
    takeFriends(friends, "inviteFriends", GlobalData::shared()->invitedFriends, m_inviteFriends);
}

/** From the notice, or else from what the shell has stored. */
void DailyRwdView::takeFriends(RefObject* friends, const char* key, std::string& text, ValueArray* list)
{
    GameController::getInstance()->removeWaitInterface();
    if (const auto* told = dynamic_cast<ValueArray*>(friends))
    {
        for (const ValueDict* person : recordsOf(told))
            addFriend(list, person->getText("id"), person->getText("name"));
    }
    else if (const std::string stored = UserDefaults::shared()->getText(key); !stored.empty())
    {
        // Goes to the string in GlobalData that the caller passed. It changes only on this path,
        // not when the notice itself brings the people.
        text = stored;
        const JsonRoot people = JsonItem::parse(stored);
        if (people || list == m_inviteFriends.getObject())
            LOG_INFO("parse %s =%s", list == m_inviteFriends.getObject() ? "inviteFriends info" : key,
                     stored.c_str());
        for (int i = 0; i < JsonItem::getSize(people); ++i)
        {
            const JsonItem* person = JsonItem::getItem(people, i);
            addFriend(list, JsonItem::getText(person, "id"), JsonItem::getText(person, "name"));
        }
    }
    // Runs for each reply, so the first choice rests on whichever list came first and the next one
    // takes in both.
    addFriends();
    // An empty reply counts too, since checkFriend waits for the number of replies and not for
    // friends.
    ++m_friendReplies;
}

void DailyRwdView::addFriends()
{
    // The limits are 14 installed and 6 invitable friends, 20 together.
    constexpr FriendChoice rule{
        .mostInstalled = 14, .mostInvitable = 6, .drawsOfInstalled = 200, .drawsOfInvitable = 100};
    const auto [installed, invitable] = rule.choose(m_installFriends, m_inviteFriends, m_chosenFriends);
    m_oldNum = installed;
    m_newNum = invitable;
}

// The account

void DailyRwdView::loginSuccess(RefObject* /*object*/)
{
    const std::string id = SocialAccount::loggedInId();
    if (id.empty())
        return;
    const std::string bound = SocialAccount::boundId();
    // An account bound to A that logs in as B gets a hint and is logged out again. Logged in as A,
    // or with nothing bound yet, it goes on to the binding.
    if (!bound.empty() && bound != id)
    {
        hint("107078");
        FBUtilies::fbLogout();
        return;
    }
    SocialAccount::bind(this);
}

void DailyRwdView::bindSuccess(RefObject* /*object*/)
{
    // Stopped first, so that a repeated notice starts the check afresh.
    unschedule(&DailyRwdView::checkFriend);
    schedule(&DailyRwdView::checkFriend, 0.35f);
    FBUtilies::getFBFriendList();
    FBUtilies::inviteFriends();
}

/** Until both lists have come. */
void DailyRwdView::checkFriend(float /*seconds*/)
{
    // Checked with "at least", because more than two replies may have come by the time of a check.
    if (m_friendReplies >= 2)
        unschedule(&DailyRwdView::checkFriend);
}

void DailyRwdView::getRequestFriends(RefObject* /*object*/)
{
    // The id is read from the user defaults, not from the notice. Without one there is no claim;
    // with one, the request is recorded first and the day claimed after it.
    m_requestId = UserDefaults::shared()->getText("FB_RequestId");
    if (m_requestId.empty())
    {
        LOG_INFO("m_requestId is null");
        return;
    }
    LOG_INFO("fb fbRequestId=%s", m_requestId.c_str());
    (new FeedRecordCommand(m_requestId))->sendAndRelease();
    getDailyReward();
}

// The check mark

void DailyRwdView::onSelectClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The visibility of the mark is the setting itself. Switching it on takes effect at once,
    // while switching it off first asks, and only yesFuns then hides it.
    if (!m_selectSpr->isVisible())
    {
        m_selectSpr->setVisible(true);
        return;
    }
    YesNoDialog* question = YesNoDialog::showVariableTitle(
        localText("111068"), VoidCallback::create(this, &DailyRwdView::yesFuns), localText("111066"));
    // Without a dialog there is nothing to label, and the mark stays on.
    if (!question)
        return;
    question->setNoButtonTitle(localText("111065"));
    question->showCancelButton();
}

void DailyRwdView::yesFuns()
{
    m_selectSpr->setVisible(false);
}
