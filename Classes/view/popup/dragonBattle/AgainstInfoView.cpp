/*
 * Fills a popup with what is known of the enemy alliance and the time until the fight. The data
 * comes from the record that ActivityController keeps, so nothing is requested here. init() loads
 * the layout first, since that binds the labels and nodes through onAssignCCBMemberVariable(), and
 * the texts can be set after that. A tap outside the click area closes the popup.
 */
#include "view/popup/dragonBattle/AgainstInfoView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/NameAndPortrait.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/shapes/Countdown.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"

AgainstInfoView* AgainstInfoView::create()
{
    return createWith<AgainstInfoView>(&AgainstInfoView::init);
}

bool AgainstInfoView::init()
{
    PopupBaseView::init();
    useSheets(this, {7});
    loadLayout(this, "AgainstInfoView", Director::shared()->getWinSize());

    const ActivityController* battle = ActivityController::getInstance();
    std::string flagPicture = "Allance_flay.png";
    // There may be no opponent yet. The flag then keeps its default picture and showEnemy() is
    // skipped, while the countdown and the title are still set up.
    if (const ValueDict* enemy = battle->m_dragonEnemy)
    {
        flagPicture = enemy->getText("icon");
        showEnemy(enemy);
    }
    m_infoTxt->setString(localText("140021"));
    Countdown::on(m_timeTxt, static_cast<long>(battle->m_fightBeginTime)).inText("140022");
    AllianceFlagPar* flag = AllianceFlagPar::create(flagPicture);
    flag->setScale(0.6f);
    m_flagNode->addChild(flag);
    m_titleNode->addChild(CCLoadSprite::createSprite("ui_gold.png"));
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

// Needs a record that isn't null, and bound labels, so it runs after loadLayout().
void AgainstInfoView::showEnemy(const ValueDict* enemy)
{
    m_allianceNameTxt->setString(nameWithAlliance(enemy->getText("abbr"), enemy->getText("name")));
    m_leaderTxt->setString(enemy->getText("leader"));
    m_powerTxt->setString(localText("140030", {CC_CMDITOAL(static_cast<long>(enemy->getDouble("score")))}));
    // The king's name and the kingdom's number are joined, as in "Name#12".
    m_kingdomTxt->setString(textWithNames(
        "140031", {enemy->getText("kingName") + "#" + std::to_string(enemy->getInt("kingId"))}));
    m_memberTxt->setString(localText(
        "140032", {std::to_string(enemy->getInt("curmember")), std::to_string(enemy->getInt("maxmember"))}));
    m_rankTxt->setString(localText("140023", {CC_CMDITOAL(enemy->getInt("rank"))}));
    // The record holds the share of wins as a fraction. The cast cuts off the rest and doesn't
    // round: 0.666 becomes 66%.
    const int percent = static_cast<int>(enemy->getDouble("wins") * 100);
    m_winTxt->setString(localText("140033", {std::to_string(percent) + "%"}));
}

bool AgainstInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoTxt, m_timeTxt, m_allianceNameTxt, m_leaderTxt, m_powerTxt, m_rankTxt, m_kingdomTxt,
                 m_memberTxt, m_winTxt, m_flagNode, m_clickArea, m_titleNode);
}

void AgainstInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved more than 30 was dragging, not tapping, and leaves the popup open. So
    // does a tap inside the click area.
    if (movedDistance(touch) <= 30 && !isTouchInside(m_clickArea, touch))
        closeSelf();
}
