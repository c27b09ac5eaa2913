/*
 * Lets the player bind a social account, collect gold for it and go on to the gold mine. What
 * shows depends on two facts: whether an account id is bound, and whether SocialController's
 * goldReward is still 0. A login goes out through SocialAccount and comes back as a notice, after
 * which the account is bound with a short delay. Collecting sends a command, whose reply updates
 * the player's gold and goldReward before the mine replaces this panel.
 */
#include "view/popup/facebook/FacebookCollectView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/SocialAccount.h"
#include "Net/command/GoldMineCommands.h"
#include "controller/LocalController.h"
#include "controller/SocialController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "view/popup/facebook/FacebookMineView.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
// Stacks copies of one frame from y = -500 up to the height of the window. The batch draws from a
// single texture, so its tiles have to come from the same frame as the batch.
void addGround(Node* holder)
{
    constexpr const char* frame = "technology_09.png";
    const float top = std::trunc(Director::shared()->getWinSize().height);
    SpriteBatch* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    for (float y = -500; y < top;)
    {
        Sprite* tile = CCLoadSprite::createSprite(frame);
        // With the anchor at the top left, y is the upper edge of a tile.
        tile->setAnchorPoint({0, 1});
        tile->setPosition(0, y);
        batch->addChild(tile);
        // A step of at least 1 keeps a tile without height from looping forever. Truncation keeps
        // the edges on whole numbers: a height of 100.5 leads from -500 to -399.
        y = std::trunc(y + std::max(tile->getContentSize().height, 1.0f));
    }
    holder->addChild(batch);
}
} // namespace

FacebookCollectView* FacebookCollectView::create()
{
    return createWith<FacebookCollectView>(&FacebookCollectView::init);
}

FacebookCollectView::FacebookCollectView()
{
    // Paired with the destructor, so that the notice centre does not keep a pointer to a view that
    // is gone.
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &FacebookCollectView::FacebookCallback, FBUtilies::loginSucess);
}

FacebookCollectView::~FacebookCollectView()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, FBUtilies::loginSucess);
}

bool FacebookCollectView::init()
{
    PopupBaseView::init();
    useSheets(this, {8});
    // Added before the layout, to lie beneath it.
    addGround(this);
    loadLayout(this, "FacebookCollectView");
    setTitleName(localText("107050"));
    // The layout's background still takes part in the change of height, though it is hidden right
    // after; the tiled ground shows instead.
    changeBGHeight(m_viewBg);
    m_viewBg->setVisible(false);
    if (!SocialAccount::boundName().empty())
        CCCommonUtils::setButtonTitle(m_collectBtn, localText("107016"));
    showState();
    // Reads the second entry, so goldMineValues must hold at least two by now.
    m_rewardTxt->setString(CC_ITOA(GlobalData::shared()->goldMineValues[1]));
    return true;
}

// Tells three cases apart: no account shows the login part, an account with goldReward 0 shows the
// collect button for the gold, and an account with another goldReward keeps the button but loses
// the gold node.
void FacebookCollectView::showState()
{
    const bool isBound = !SocialAccount::boundId().empty();
    // A goldReward of 0 counts as not yet collected; collectCallback stores the server's new
    // value.
    const bool isDue = isBound && SocialController::getInstance()->goldReward == 0;
    m_facebookNode->setVisible(!isBound);
    m_collectBtn->setVisible(isBound);
    m_descTxt->setString(localText(!isBound ? "107002" : isDue ? "107051" : "107003"));
    m_buttonTxt->setString(isDue ? "" : localText("107001"));
    if (isDue)
        CCCommonUtils::setButtonTitle(m_collectBtn, localText("107016"));
    // Nothing here shows the node again. That is enough because showState runs once, from init.
    if (isBound && !isDue)
        m_goldNode->setVisible(false);
}

bool FacebookCollectView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_buttonTxt, m_descTxt, m_rewardTxt, m_loginBtn, m_collectBtn, m_facebookNode,
                 m_goldNode);
}

ControlHandler FacebookCollectView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onFacebookClick", &FacebookCollectView::onFacebookClick)
        .does("onCollectClick", &FacebookCollectView::onCollectClick);
}

void FacebookCollectView::onFacebookClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!SocialAccount::boundId().empty())
        return;
    // An open session is ended first, so that logIn starts from a logged-out state. Its success
    // comes back through FacebookCallback.
    if (FBUtilies::fbIsLogin())
        FBUtilies::fbLogout();
    SocialAccount::logIn();
}

void FacebookCollectView::FacebookCallback(RefObject* /*object*/)
{
    // Puts the work off until after the notice has been delivered.
    scheduleOnce(&FacebookCollectView::delayUseData, 0.2f);
}

/** Does not wait for the reply. */
void FacebookCollectView::delayUseData(float /*seconds*/)
{
    // Without a logged-in id there is nothing to bind, and the panel stays as it is.
    if (SocialAccount::loggedInId().empty())
        return;
    // Has to be read before bind, which may change the answer.
    const bool wasBound = !SocialAccount::boundId().empty();
    SocialAccount::bind(this);
    if (!wasBound || SocialController::getInstance()->goldReward != 0)
        return openMine();
    m_facebookNode->setVisible(false);
    m_collectBtn->setVisible(true);
    m_descTxt->setString(localText("107002"));
    m_buttonTxt->setString("");
    CCCommonUtils::setButtonTitle(m_collectBtn, localText("107016"));
}

void FacebookCollectView::openMine()
{
    closeSelf();
    openPanel(FacebookMineView::create());
}

void FacebookCollectView::onCollectClick(RefObject* /*sender*/, unsigned /*event*/)
{
    request(this, new FBGetGlodMineCommand()).then(&FacebookCollectView::collectCallback);
}

void FacebookCollectView::collectCallback(ValueDict* params)
{
    // The reply holds the new total, which replaces the old one and is not added to it.
    player().gold = params->getInt("gold");
    SocialController::getInstance()->goldReward = params->getInt("goldReward");
    // Posted after the gold is stored, so that listeners find the new amount.
    post(ResourceInfo::resourcesUpdate);
    openMine();
}
