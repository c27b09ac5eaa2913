/*
 * Keeps the merchant's state as server replies report it and turns it into views, notices and
 * flying rewards. initCommodity takes a state record and either opens the stall or tells an open
 * view to reload or close; buyCommodity books a purchase and ends by feeding the nested state
 * record to that same method. Calling the merchant early starts in openStall, which fixes the
 * price, and passes through the dialog to speedUp, which checks it against the player's gold.
 */
#include "controller/CommodityController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/CommodityCommands.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/Gain.h"
#include "view/popup/store/CommodityView.h"
#include "view/shapes/Particles.h"

namespace
{
/** Keeps touches away while the gains are shown. */
Node* addDim(Node* parent, const Size& window, float y)
{
    Node* dim = addGainCover(parent, 125);
    Node* glow = Node::create();
    addParticles(glow, "MallBag_", 3);
    glow->setScale(2.5f);
    glow->setPosition(window.width / 2, y + 65);
    // The glow hangs on the dim, so taking the dim away removes both.
    dim->addChild(glow, 101);
    return dim;
}
} // namespace

static OnlyOne<CommodityController> instance;

CommodityController* CommodityController::getInstance()
{
    return instance.get([] { return new CommodityController; });
}

void CommodityController::purgeData()
{
    instance.end();
}

bool CommodityController::init()
{
    const ValueDict* settings = rowOf("700000");
    m_freeBanishes = settings->getInt("freeCnt");
    m_banishFactor = settings->getInt("factor");
    m_cityLevel = settings->getInt("castle");
    return true;
}

void CommodityController::initCommodity(int mode, ValueDict* state)
{
    takeGold(state, "remainGold");
    // Read before m_state is overwritten below, so that the arrival is posted only on the change
    // to present and not for each reply while he stays.
    const bool wasPresent = m_state == present;
    state->read("traderType", m_traderType);
    state->read("state", m_state);
    state->read("buyTime", m_buyTime);
    m_offers = CCCommonUtils::splitString(state->getText("sellIds"), ",");
    m_buyId = state->getText("buyId");
    state->read("endTime", m_endTime);

    const bool isPresent = m_state == present;
    // Only a tap may open something. In the other modes an open view is reloaded while he is
    // present and closed otherwise.
    if (mode == stallTapped)
        openStall();
    else
        post(isPresent ? reloadView : closeView);
    post(stateChange);
    if (isPresent && !wasPresent)
        post(arrival);
}

void CommodityController::openStall()
{
    if (m_state == present)
    {
        if (CommodityView* view = CommodityView::create())
            openPanel(view);
        return;
    }
    // The price falls with the time left, so it is fixed once here: the dialog and the check in
    // speedUp then work with the same figure, however long the dialog stays open.
    m_callPrice = CCCommonUtils::getGoldByTime(secondsUntil(m_endTime));
    YesNoDialog::showButtonAndGold(localText("151007", {CC_ITOA(m_callPrice)}),
                                   VoidCallback::create(this, &CommodityController::speedUp),
                                   localText("102148"), m_callPrice, "")
        ->about([this] { return m_state != present; });
}

void CommodityController::speedUp()
{
    if (hasGold(m_callPrice))
        (new CommodityBanishCommand(1))->sendAndRelease();
}

void CommodityController::buyCommodity(ValueDict* reply)
{
    // The item part below finds the offer's table row by m_buyId, so the id has to be read first.
    reply->read("buyId", m_buyId);
    takeGold(reply, "remainGold");
    if (ValueArray* rewards = reply->getArray("reward"))
    {
        const Size window = Director::shared()->getWinSize();
        // Must come before retReward, since the gains are worked out from rewards that have not
        // been given yet.
        flyBoxReward(rewards, static_cast<int>(window.width / 2), static_cast<int>(window.height / 2));
        RewardController::getInstance()->retReward(rewards, true);
    }
    if (ValueDict* item = reply->getDict("item"))
    {
        ToolInfo& tool = toolOf(item->getInt("itemId"));
        tool.SetInfoFromServer(item, false);
        // What flies is the id and number of the offer's row; the reply's item record only updates
        // the stored tool.
        const ValueDict* offer = rowOf(m_buyId);
        PortActController::getInstance()->flyItems({offer->getText("itemId")}, {offer->getInt("num")}, true);
    }
    post(ToolController::refreshToolData);
    post(stateChange);
    post(purchase);
    // Passed on as a refresh, so no stall opens. The buyId of this record replaces the one read
    // above.
    if (ValueDict* state = reply->getDict("mysterious"))
        initCommodity(refresh, state);
}

void CommodityController::flyBoxReward(ValueArray* rewards, int /*x*/, int y)
{
    const std::vector<Gain> gains = gainsOf(rewards);
    Node* parent = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    // Both checks come before the dim is made: only the sequence of a gain takes the dim away, so
    // without gains it would stay.
    if (gains.empty() || !parent)
        return;
    const Size window = Director::shared()->getWinSize();
    const auto height = static_cast<float>(y);
    Node* dim = addDim(parent, window, height);
    const float size = byScreen(1, 1.6f);
    // Spreads the gains evenly with a gap at both edges: three rewards in a window 640 wide give a
    // gap of 160 and places at 160, 320 and 480.
    const float gap = window.width / static_cast<float>(rewards->count() + 1);
    for (size_t i = 0; i < gains.size(); ++i)
    {
        const Point place(std::trunc(gap * static_cast<float>(i + 1)), height);
        Node* gain = createGain(gains[i]);
        // Starts at nothing because the sequence lets it grow for 0.5 seconds, rest for 1.25 and
        // shrink for 0.5 while it flies off, 2.25 seconds in all.
        gain->setScale(0);
        gain->setPosition(place);
        parent->addChild(gain, 200);
        SoundController::sharedSound()->playEffects("ui_loteryrwd");
        // The node ends the sequence when it goes: it goes last.
        gain->runAction(Sequence::create(
            Spawn::create(EaseBackOut::create(ScaleTo::create(0.5f, size)),
                          EaseBackOut::create(MoveTo::create(0.5f, place))),
            DelayTime::create(1.25f),
            Spawn::create(EaseBackIn::create(ScaleTo::create(0.5f, 0)),
                          EaseBackIn::create(MoveTo::create(0.5f, {0, std::trunc(window.height)}))),
            ObjectCallback::create(this, &CommodityController::removeLayerColor, dim),
            NodeCallback::create(this, &CommodityController::aniComplete)));
    }
}

void CommodityController::aniComplete(Node* node)
{
    if (node)
        node->removeFromParent();
}

void CommodityController::removeLayerColor(RefObject* layer)
{
    // An object that is no Node becomes null in the cast, which aniComplete lets pass.
    aniComplete(dynamic_cast<Node*>(layer));
}
