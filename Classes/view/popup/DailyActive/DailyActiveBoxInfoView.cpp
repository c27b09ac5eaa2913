/*
 * Fills a popup with the contents of one box and lets the player claim it. reloadData runs at init
 * and on each dailyQuestBoxInit notice: initBoxInfo looks the box up again, picks texts and
 * effects by its state and replaces the rewards, and then the table is reloaded. The button asks
 * the controller for the reward if the box is claimable, and closes the popup in every state.
 */
#include "view/popup/DailyActive/DailyActiveBoxInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/DailyActiveController.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/popup/DailyActive/Fireworks.h"
#include "view/popup/DailyActive/Parchment.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

static DailyActiveBoxInfo boxOf(const std::string& id)
{
    const auto& boxes = DailyActiveController::shared()->m_boxInfos;
    // The id is held as text, while the controller's map is keyed by the number of points, hence
    // wholeOf.
    const auto found = boxes.find(wholeOf(id));
    return found == boxes.end() ? DailyActiveBoxInfo() : found->second;
}

DailyActiveBoxInfoView* DailyActiveBoxInfoView::create(const std::string& boxId, int boxNumber)
{
    return createWith<DailyActiveBoxInfoView>(&DailyActiveBoxInfoView::init, boxId, boxNumber);
}

bool DailyActiveBoxInfoView::init(const std::string& boxId, int boxNumber)
{
    if (!initPanel(100))
        return false;
    m_boxId = boxId;
    m_boxNumber = boxNumber;
    reloadData(nullptr);
    observeOnStage(this, DailyActiveController::dailyQuestBoxInit, &DailyActiveBoxInfoView::reloadData);
    return true;
}

void DailyActiveBoxInfoView::onExit()
{
    // The firework timer started by addParticle may still be running when the popup leaves the
    // stage.
    unschedule(&DailyActiveBoxInfoView::playGiftAnim);
    BoxInfoPanel::onExit();
}

void DailyActiveBoxInfoView::initBoxInfo()
{
    const DailyActiveBoxInfo box = boxOf(m_boxId);
    m_titleTTF->setVisible(box.state != DailyActiveBoxInfo::claimable);
    m_congratureNode->setVisible(box.state == DailyActiveBoxInfo::claimable);
    switch (box.state)
    {
    case DailyActiveBoxInfo::claimable:
        CCCommonUtils::setButtonTitle(m_okBtn, localText("137403"));
        m_congratuTTF->setString(localText("107502"));
        addParticle();
        break;
    case DailyActiveBoxInfo::closed:
        showTexts(localText("133267", {std::to_string(m_boxNumber)}), "133268");
        break;
    case DailyActiveBoxInfo::claimed:
        showTexts(localText("133109"), "101312");
        break;
    default:
        break;
    }
    m_titleTTF->setColor(parchment);
    // A box without info gets an empty array, so m_rewards does not keep the list of an earlier
    // load.
    m_rewards = box.info ? box.info.getObject() : ValueArray::create();
}

void DailyActiveBoxInfoView::showTexts(const std::string& title, const char* button)
{
    m_titleTTF->setString(title);
    CCCommonUtils::setButtonTitle(m_okBtn, localText(button));
}

void DailyActiveBoxInfoView::reloadData(RefObject* /*unused*/)
{
    initBoxInfo();
    m_table->reloadData();
}

void DailyActiveBoxInfoView::addParticle()
{
    // Each reload of a claimable box comes through here, so without this the effects would pile
    // up.
    m_particleNode2->removeAllChildren();
    addParticles(m_particleNode2, {"DailyActivity_5", "DailyActivity_6"});
    schedule(&DailyActiveBoxInfoView::playGiftAnim, 0.2f, 5, 0);
    SoundController::sharedSound()->playEffects("daily_active_effect");
}

void DailyActiveBoxInfoView::playGiftAnim(float /*seconds*/)
{
    addFirework(this);
}

void DailyActiveBoxInfoView::onOkClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The state is read afresh at the click, as it may have changed since the texts were set.
    if (boxOf(m_boxId).state == DailyActiveBoxInfo::claimable)
        DailyActiveController::shared()->getBoxReward(m_boxId);
    closeSelf();
}
