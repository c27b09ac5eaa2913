/*
 * Shows up to three rewards in a popup and lets the player collect them. init keeps the parameter
 * and the mode, lays the rewards out and enables the button only if they can be received. The mode
 * decides twice: which command a press sends, and which cell class gets the reply in updateData.
 * Both places have to agree, as each command's result goes to its own cell class.
 */
#include "view/popup/alliance/RwdShowView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceRewardCommands.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/alliance/AllianceContriReWardCell.h"
#include "view/popup/alliance/AllianceSignItemCell02.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

RwdShowView* RwdShowView::create(const std::vector<std::string>& rewards, bool canReceive,
                                 const std::string& rewardParam, int mode)
{
    return createWith<RwdShowView>(&RwdShowView::init, rewards, canReceive, rewardParam, mode);
}

bool RwdShowView::init(const std::vector<std::string>& rewards, bool canReceive,
                       const std::string& rewardParam, int mode)
{
    PopupBaseView::init();
    m_rewardParam = rewardParam;
    m_rewardMode = mode;
    loadSheets({502, 506, 500});
    releaseSheetsWith(this, {500}); // the panel below uses the others
    loadLayout(this, "RwdShowTipsView", Director::shared()->getWinSize());
    m_titleTTF->setString(localText("107502"));
    showRewards(rewards);
    // The same flag picks the button's title and whether it can be pressed, so a popup that only
    // displays rewards has a disabled button.
    CCCommonUtils::setButtonTitle(m_btnOk, localText(canReceive ? "5000109" : "133268"));
    m_btnOk->setEnabled(canReceive);
    closeBeside(this, m_touchNode);
    return true;
}

bool RwdShowView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Each family of numbered layout names fills one field across m_places, so the four fields of
    // a place come from four separate names.
    return bindMembers(this, target, name, node)
        .asFamily("m_giftNode0", m_places, &Place::giftNode)
        .asFamily("m_picNode0", m_places, &Place::picNode)
        .asFamily("m_nameLabel0", m_places, &Place::nameLabel)
        .asFamily("m_desLabel0", m_places, &Place::desLabel)
        .MEMBERS(m_touchNode, m_titleTTF, m_btnOk);
}

ControlHandler RwdShowView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onClickOkBtn", &RwdShowView::onClickOkBtn);
}

void RwdShowView::showRewards(const std::vector<std::string>& rewards)
{
    // By their number: a single one stands in the middle.
    static const std::vector<size_t> arrangements[] = {{}, {2}, {0, 1}, {0, 1, 3}};
    // No rewards or more than three: nothing is filled in, and the places stay as the layout has
    // them.
    if (rewards.empty() || rewards.size() >= std::size(arrangements))
        return;
    // The places are hidden first, and showReward brings back those in use.
    for (Place& place : m_places)
        place.giftNode->setVisible(false);
    // Two rewards take places 0 and 1, three take 0, 1 and 3. Place 2 serves only for a single
    // one.
    const std::vector<size_t>& places = arrangements[rewards.size()];
    for (size_t i = 0; i < places.size(); ++i)
        showReward(m_places[places[i]], rewards[i]);
}

void RwdShowView::showReward(Place& place, const std::string& reward)
{
    place.giftNode->setVisible(true);
    // The second field is the item's id and the third its count; the first isn't used.
    // "7,200013,5" shows the icon and name of 200013 with "x5". An entry with fewer than three
    // fields makes its place visible but fills nothing in.
    const std::vector<std::string> fields = CCCommonUtils::splitString(reward, ",");
    if (fields.size() < 3)
        return;
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(fields[1]));
    place.picNode->addChild(CCCommonUtils::setSpriteMaxSize(icon, 50));
    place.nameLabel->setString(CCCommonUtils::getNameById(fields[1]));
    place.desLabel->setString("x" + fields[2]);
}

void RwdShowView::onClickOkBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // A sign-in reward is asked for with the parameter as it stands; in any other mode it is
    // turned into a whole number first.
    CommandBase* command = nullptr;
    if (m_rewardMode == signIn)
        command = new AllianceSignReceiveRewardCommand(m_rewardParam);
    else
        command = new AllianceContriReceiveRewardCommand(wholeOf(m_rewardParam));
    // Disabled before the request goes out, so a second tap can't ask for the same reward again
    // while the reply is awaited.
    m_btnOk->setEnabled(false);
    request(this, command).then(&RwdShowView::updateData);
}

void RwdShowView::updateData(RefObject* result)
{
    // Tests the same m_rewardMode as the press did; it is set in init and not changed in between.
    if (m_rewardMode == signIn)
        AllianceSignItemCell02::take(result);
    else
        AllianceContriReWardCell::take(result);
}
