// From the march button to the server: the checks, the questions to the player, and the start.
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "view/popup/army/BattleView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/files/UserDefaults.h"
#include "model/AllianceTeamInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/army/MarchChoice.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/Request.h"

#include <algorithm>

// Turns a press of the button into at most one question or check before march(). A treasure below
// its minimum of soldiers ends here with a floating text. Heroes of the defence who would leave
// bring up a dialog, whose Yes leads to march(). Resource fields, empty ground and camps are
// checked by the server first. Other targets march at once.
void BattleView::onClickMarchBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const int target = static_cast<int>(m_targetIndex);
    if (isTreasureTarget() &&
        MarchChoice::getTotal() < WorldTaskController::getInstance()->getMarchMinNumByCityIndex(target))
        return CCCommonUtils::flyText(localText("104968"), {255, 0, 0}, 0.5f);

    TroopsController* troops = TroopsController::getInstance();
    if (troops->isHaveDefHeroInBattle() && troops->warnDefenceLeave)
        YesNoDialog::show(localText("102193"), VoidCallback::create(this, &BattleView::march), 0, false,
                          nullptr, VoidCallback::create(this, &BattleView::notice));
    else if (isTarget(WorldCityType::resource) || isTarget(WorldCityType::empty) ||
             isTarget(WorldCityType::camp))
        request(this, new WorldMarchCheck(target, static_cast<int>(findTarget()->cityType),
                                          WorldController::getInstance()->fightIntent))
            .waitOnScreen()
            .sets(m_isBeingChecked)
            .orElse(&BattleView::checkCanMarch)
            .then(&BattleView::checkCanMarch);
    else
        march();
}

// Flips the flag instead of clearing it, so a second call brings the warning back.
void BattleView::notice()
{
    bool& warns = TroopsController::getInstance()->warnDefenceLeave;
    warns = !warns;
}

// Receives failed answers as well as good ones. A server error closes all popups, and other
// failures leave the popup open without marching.
void BattleView::checkCanMarch(RefObject* result)
{
    auto* outcome = dynamic_cast<NetResult*>(result);
    if (outcome && outcome->getErrorCode() == NetResult::serverError)
    {
        LOG_INFO("the march to %u was refused", m_targetIndex);
        return PopupViewController::getInstance()->removeAllPopupView();
    }
    // Without an answer nobody knows whether the march would end the shield.
    if (!outcome || outcome->getErrorCode() != NetResult::success)
        return;

    // At most one question is asked, and the shield comes first: a march that would break it to a
    // field already spoken for asks about the shield alone.
    if (CCCommonUtils::castDict(outcome->getData())->getBool("needBreakShield"))
        YesNoDialog::show(localText("101438"), VoidCallback::create(this, &BattleView::march));
    else if (isFieldSpokenFor())
        YesNoDialog::marchAlertShow(localText("108897"), VoidCallback::create(this, &BattleView::march),
                                    VoidCallback::create(this, &BattleView::closeSelf));
    else
        march();
}

/** The march button has been pressed, and the server or the player has yet to say Yes. */
bool BattleView::isBeingConfirmed() const
{
    // A dialog without a Yes callback is a mere message and does not count. updateCruMarchTroops()
    // relies on this answer to leave the ordered drill ground alone.
    auto* question = dynamic_cast<YesNoDialog*>(PopupViewController::getInstance()->getCurrentPopupView());
    return m_isBeingChecked || (question && question->getYesCallback());
}

/** Nobody gathers there yet, but a march is on its way. */
bool BattleView::isFieldSpokenFor() const
{
    // Only outbound marches count; one that has the same end point in another state does not.
    const auto isHeadingThere = [this](const auto& entry)
    {
        const MarchInfo& other = entry.second;
        return other.stateType == MarchState::outbound &&
               other.endPointIndex == static_cast<int>(m_targetIndex);
    };
    // The scan of all marches comes last, so it runs only for a resource field without an owner.
    return isTarget(WorldCityType::resource) && findTarget()->ownerName.empty() &&
           std::ranges::any_of(WorldController::getInstance()->marchInfo, isHeadingThere);
}

/**
 * A city that has moved, or a field that is used up: the soldiers would pitch their camp there, or attack
 * whoever has settled there since.
 */
bool BattleView::hasTargetLeft() const
{
    // The name remembered in m_ownerOfCity is compared with the present owner. When none was
    // remembered, this test is skipped.
    if (!m_ownerOfCity.empty() && isTarget(WorldCityType::city) && findTarget()->ownerName != m_ownerOfCity)
        return true;
    // Only these two kinds can take empty ground for a lost target; a rally, for example, is never
    // stopped by the second test.
    const bool mayCamp =
        m_marchKind == MarchMethodType::undecided || m_marchKind == MarchMethodType::ordinary;
    return mayCamp && m_hasTarget && isTarget(WorldCityType::empty);
}

// Every way from the button ends here, directly or as the callback of a dialog. The target is
// tested again at this point because the player or the server may have taken a while to answer.
void BattleView::march()
{
    // Closing the popups, here or in handToMap(), can release this view while the method still
    // runs, so it is held until the return.
    const KeepAlive keepMe(this);
    if (hasTargetLeft())
    {
        hint("103730");
        return PopupViewController::getInstance()->removeAllPopupView();
    }
    tellGuide("ED_attack");
    // The choice is brought up to date before saveBattle() turns it into the dictionary that is
    // sent. In the other order the march would carry the old numbers.
    MarchChoice::followSoldiers(MarchChoice::Offer::atHome);
    MarchChoice::dropAbsent();
    TroopsController* troops = TroopsController::getInstance();
    ValueDict* soldiers = troops->saveBattle();
    // False means that the march was not handed on, and the saved battle is then dropped again.
    if (!dispatch(soldiers))
        troops->dropBattle(soldiers);
}

// Returns true once the march is with the map or a request is on its way, and false when it was
// refused. The caller undoes saveBattle() on false, so a new early exit must return false as well.
bool BattleView::dispatch(ValueDict* soldiers)
{
    if (soldiers->count() == 0)
    {
        YesNoDialog::showYesDialog(localText("105112"));
        return false;
    }
    // The limit itself is still allowed: with m_limitNum at 5000, a total of 5000 passes and 5001
    // is refused. Kinds that are not limited skip this test.
    if (MarchChoice::isLimited(m_marchKind) && m_limitNum < TroopsController::getInstance()->sendTotal)
    {
        const char* text = m_marchKind == MarchMethodType::joinRally ? "115194" : "115166";
        YesNoDialog::showYesDialog(localText(text, {CC_ITOA(m_limitNum)}));
        return false;
    }

    SoundController::sharedSound()->playEffects("world_march");
    m_marchBtn->setEnabled(false);
    // With the map on show it sends all marches but rallies. A rally goes by the request below,
    // and so does any other march without a map, provided that its kind has been decided.
    if (shownMap() && m_marchKind != MarchMethodType::rally)
        return handToMap(soldiers);
    if (m_marchKind == MarchMethodType::undecided)
        return false;
    request(this, new WorldMarchCommand(m_targetIndex, m_marchKind, m_drillUuid, 1, soldiers, nullptr, -1,
                                        ValueArray::create(), m_waitTimeIndex, m_teamId))
        .locks(m_marchBtn)
        .then(&BattleView::callSuccess);
    return true;
}

bool BattleView::handToMap(ValueDict* soldiers)
{
    reportSpecialHunt();
    ValueDict* deployment = ValueDict::create();
    deployment->set("soldier", soldiers);
    deployment->set("targetIndex", static_cast<int>(m_targetIndex));
    deployment->set("haveOwner", static_cast<int>(m_haveOwner));
    deployment->set("generals", ValueArray::create());
    // The team's id is passed on only for joining a rally; other kinds hand over an empty one.
    const std::string team = m_marchKind == MarchMethodType::joinRally ? m_teamId : "";
    // For want of stamina the map closes the popups itself, and offers items.
    if (!shownMap()->afterMarchDeploy(deployment, m_marchKind, team, m_targetType))
        return false;
    PopupViewController::getInstance()->removeAllPopupView();
    return true;
}

/** The statistics count the hunts for the monsters of one country's event. */
void BattleView::reportSpecialHunt() const
{
    if (player().regCountry != "JP" || !isTarget(WorldCityType::monster))
        return;
    // The lower bound is excluded and the upper one included: 900124 is ignored, while 900125 and
    // 900151 are both reported.
    const long long monster = integerOf(findTarget()->fieldMonsterInfo.monsterId);
    if (monster <= 900124 || monster > 900151)
        return;
    GameController::callQMApi("action=riben_renzhe");
    // The second action is reported once per local store. Any text under this key means that it
    // has been sent, and the flush writes the mark out before the report goes.
    const std::string hasHunted = "riben.renzhe.killer";
    UserDefaults* store = UserDefaults::shared();
    if (!store->getText(hasHunted).empty())
        return;
    store->setText(hasHunted, "1");
    store->flush();
    GameController::callQMApi("action=riben_renzhe_killer");
}

// Runs only after the view's own request; marches handed to the map do not come through here.
void BattleView::callSuccess(ValueDict* params)
{
    // The stamina is taken off before the test for the current popup, so the cost is booked even
    // when the player has opened something else meanwhile.
    const bool isRally = m_marchKind == MarchMethodType::rally;
    if (isRally ? isBossTarget() : m_targetType == WorldCityType::boss)
    {
        WorldController::getInstance()->currentStamina -= GlobalData::shared()->worldConfig.bossStaminaCost;
        post(WorldController::staminaChange);
    }
    PopupViewController* popups = PopupViewController::getInstance();
    if (popups->getCurrentPopupView() != this) // the player has gone on
        return;
    // No member of this view is read after the popups close, which is why isRally was stored
    // earlier.
    popups->removeAllPopupView();
    // A rally stays in the present scene and opens the details of its team if the answer holds
    // them; other marches go to the world.
    if (!isRally)
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    else if (ValueDict* told = params->getDict("allianceBattleTeam"))
    {
        AllianceTeamInfo* team = AllianceTeamInfo::create();
        team->parseInfo(told);
        popups->addPopupInView(AllianceWarDetailView::create(team));
    }
}
