#include "view/popup/buildings/BuildListView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ArcInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/guiExt/ArcScrollView.h"
#include "view/popup/buildings/BuildUpgradeView.h"

#include <algorithm>

struct BuildListView::Guided
{
    const char* quest;
    int type;
    const char* text;
};

namespace
{
constexpr int arcType = 1;
constexpr int framedArc = 2;
constexpr const char* opening = "init";
constexpr int firstGuidedSlot = 17;
constexpr int lastGuidedSlot = 51;

ImperialScene* city()
{
    return SceneController::getInstance()->getImperialScene();
}

void tellGuide(const std::string& step)
{
    post(GuideController::guideIndexChange, BoxedText::create(step));
}

std::string propOf(int type, const char* key)
{
    return CCCommonUtils::getPropById(std::to_string(type), key);
}

std::string pictureOf(int type)
{
    return propOf(type, "pic") + "_" + std::to_string(GlobalData::shared()->buildingPicStyle) + ".png";
}

/** "level;count|level;count": the highest level that the castle has reached decides. */
int getAllowedCount(int type)
{
    int count = atoi(propOf(type, "num").c_str());
    const int castle = FunBuildController::getInstance()->getMainCityLv();
    int best = 0;
    for (const std::string& step : CCCommonUtils::splitString(propOf(type, "level_control"), "|"))
    {
        const std::vector<std::string> fields = CCCommonUtils::splitString(step, ";");
        const int level = fields.size() == 2 ? atoi(fields[0].c_str()) : 0;
        if (level <= best || level > castle)
            continue;
        best = level;
        count = atoi(fields[1].c_str());
    }
    return count;
}

/** A text directly below another. */
void placeBelow(CCLabelQJ* label, const CCLabelQJ* upper)
{
    label->setPositionY(upper->getPositionY() - upper->getContentSize().height * upper->getOriginScaleY());
}
} // namespace

BuildListView* BuildListView::create(int pos)
{
    return createWith<BuildListView>(&BuildListView::init, pos);
}

bool BuildListView::init(int pos)
{
    if (!ArcPopupBaseView::init(arcType))
        return false;
    setIsHDPanel(true);
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("OptBuildView02", this, this);
    m_handBg->setVisible(false);
    updateInfo(pos);
    m_openCount = 0;
    return true;
}

// Bindings

bool BuildListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_btnNode1", m_btnNode1)
        .as("m_arcNode", m_arcNode)
        .as("m_upNode", m_upNode)
        .as("m_upBtn", m_upBtn)
        .as("m_upBtnMsgLabel", m_upBtnMsgLabel)
        .as("m_nameLabel", m_nameLabel)
        .as("m_titleLvNode", m_titleLvNode)
        .as("m_titleLvBG", m_titleLvBG)
        .as("m_desLabel", m_desLabel)
        .as("m_lockLabel", m_lockLabel)
        .as("m_numLabel", m_numLabel)
        .as("m_handParNode", m_handParNode)
        .as("m_handBg", m_handBg)
        .as("m_npcNode", m_npcNode)
        .as("m_contentText", m_contentText)
        .as("m_nameText", m_nameText)
        .as("m_moveNode", m_moveNode)
        .as("m_guidNode", m_guidNode);
}

ControlHandler BuildListView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCreateOrUpClick", &BuildListView::onCreateOrUpClick);
}

// On and off the stage

void BuildListView::onEnter()
{
    ArcPopupBaseView::onEnter();
    if (m_openCount > 0 && city())
        city()->onMoveToBuildAndOpen(m_pos, 1, 0.25f, false, false);
    ++m_openCount;
    m_guideState = opening;
    scheduleOnce(&BuildListView::onInitEnd, 1);
}

void BuildListView::onExit()
{
    m_ready = false;
    ArcPopupBaseView::onExit();
}

// The list

void BuildListView::updateInfo(int pos)
{
    const int wanted = GuideController::share()->getWillBuildItemId();
    m_pos = pos;
    m_upBtnMsgLabel->setString(localText("102277"));
    m_btnNode1->setVisible(true);
    m_btnNode1->setScale(0);
    m_btnNode1->runAction(EaseElasticIn::create(ScaleTo::create(0.3f, 1)));

    m_maxNums.clear();
    m_itemIds.clear();
    m_lockTexts.clear();
    auto* controller = FunBuildController::getInstance();
    std::vector<std::string> types =
        CCCommonUtils::splitString(controller->orderBuild(controller->getBuildByPos(pos)), ";");
    std::ranges::reverse(types);
    ValueArray* entries = ValueArray::create();
    int chosen = -1;
    for (const std::string& type : types)
        if (addType(atoi(type.c_str()), entries) && wanted > 0 && wanted == m_itemIds.back())
            chosen = entries->count() - 1;
    if (chosen < 0)
        chosen = std::max(entries->count() - 1, 0);

    m_arcNode->removeAllChildren();
    m_arcView = ArcScrollView::create(entries, framedArc, chosen);
    if (m_arcView)
    {
        m_arcView->setCallback(this, &BuildListView::arcButtonClick);
        m_arcNode->addChild(m_arcView);
    }
    refeash(chosen);
}

bool BuildListView::addType(int type, ValueArray* entries)
{
    const int allowed = getAllowedCount(type);
    m_maxNums[type] = allowed;
    if (allowed > 0 && FunBuildController::getInstance()->getBuildNumByType(type) >= allowed)
        return false;
    const std::string lockText = getLockText(type);
    auto* entry = new ArcInfo(entries->count(), CCCommonUtils::getNameById(std::to_string(type)),
                              pictureOf(type), !lockText.empty(), 100, -1, "");
    entry->autorelease();
    entries->add(entry);
    m_itemIds.push_back(type);
    m_lockTexts.push_back(lockText);
    return true;
}

std::string BuildListView::getLockText(int type)
{
    FunBuildInfo building(LocalController::shared()->DBXMLManager()->getObjectByKey(std::to_string(type)));
    if (building.isUnLock())
        return "";
    std::string text = localText("102130") + " ";
    const char* separator = "";
    for (const auto& [neededType, level] : readPairs(building.building))
    {
        if (FunBuildController::getInstance()->isExistBuildByTypeLv(neededType, level))
            continue;
        text += separator + CCCommonUtils::getNameById(std::to_string(neededType)) + " " +
                localText("102272", {std::to_string(level)});
        separator = ",";
    }
    return text;
}

void BuildListView::refeash(int index)
{
    if (index < 0 || index >= static_cast<int>(m_itemIds.size()))
        return;
    m_curIndex = index;
    m_curItemId = m_itemIds[index];
    if (city())
    {
        city()->hideTmpBuild(m_pos);
        city()->showTmpBuild(m_pos, m_curItemId);
    }
    m_nameLabel->setString(CCCommonUtils::getNameById(std::to_string(m_curItemId)));
    m_titleLvNode->setScaleX(0);
    m_titleLvNode->runAction(EaseElasticIn::create(ScaleTo::create(0.3f, 1)));
    m_titleLvBG->runAction(FadeIn::create(0.5f));
    m_nameLabel->runAction(FadeIn::create(0.5f));
    m_desLabel->setString(localText(propOf(m_curItemId, "destip")));
    m_desLabel->runAction(FadeIn::create(0.5f));
    placeBelow(m_lockLabel, m_desLabel);
    m_lockLabel->setString(m_lockTexts[index]);
    m_lockLabel->runAction(FadeIn::create(0.5f));
    showCount(m_curItemId);
    followGuide();
}

void BuildListView::showCount(int type)
{
    const int allowed = m_maxNums[type];
    if (allowed < 2)
    {
        m_numLabel->setString("");
        m_upBtn->setEnabled(true);
        return;
    }
    const int built = FunBuildController::getInstance()->getBuildNumByType(type);
    placeBelow(m_numLabel, m_lockLabel);
    m_numLabel->setString(m_lockTexts[m_curIndex].empty()
                              ? localText("102167", {std::to_string(built), std::to_string(allowed)})
                              : "");
    m_numLabel->runAction(FadeIn::create(0.5f));
    m_upBtn->setEnabled(built < allowed);
}

void BuildListView::arcButtonClick()
{
    refeash(m_arcView->m_currentIndex);
    if (m_curItemId != m_guideItemId)
        return;
    m_handBg->setVisible(false);
    runTimeline("Loop");
    tellGuide("LI_" + std::to_string(m_curItemId));
}

// The guide

const BuildListView::Guided* BuildListView::guided() const
{
    static constexpr Guided quests[] = {{"2201001", 410000, "106034"}, {"2102601", 413000, "106033"}};
    const auto* found =
        std::ranges::find_if(quests, [this](const Guided& quest) { return m_guideState == quest.quest; });
    return found == std::end(quests) ? nullptr : found;
}

void BuildListView::runTimeline(const char* name)
{
    if (AnimationManager* animations = getAnimationManager())
        animations->runAnimationsForSequenceNamed(name);
}

void BuildListView::followGuide()
{
    const Guided* quest = guided();
    if (!quest || m_pos < firstGuidedSlot || m_pos > lastGuidedSlot)
        return;
    if (m_curItemId != quest->type)
    {
        m_upBtn->setEnabled(false);
        m_handBg->setVisible(true);
        return showHand();
    }
    m_upBtn->setEnabled(true);
    m_handParNode->removeAllChildren();
    runTimeline("Loop");
    m_handBg->setVisible(false);
    m_npcNode->setVisible(false);
}

void BuildListView::onInitEnd(float /*seconds*/)
{
    m_npcNode->setVisible(false);
    m_ready = true;
    m_guideIndex = -1;
    const QuestInfo* recommended = QuestController::getInstance()->getRecommendQuest(false);
    m_guideState = recommended ? recommended->id : "";
    const Guided* quest = guided();
    if (!quest || m_pos < firstGuidedSlot || m_pos > lastGuidedSlot)
    {
        m_guideState.clear();
        return;
    }
    if (AnimationManager* animations = getAnimationManager())
        animations->setAnimationCompletedCallback(this, &BuildListView::AnimationCallbackEnd);
    m_contentText->setString(localText(quest->text));
    const auto entry = std::ranges::find(m_itemIds, quest->type);
    if (entry != m_itemIds.end())
        m_guideIndex = static_cast<int>(entry - m_itemIds.begin());
    showHand();
}

/** It shows which way to turn the arc. */
void BuildListView::showHand()
{
    m_handParNode->removeAllChildren();
    m_upBtn->setEnabled(false);
    for (const char* name : {"FingerDown_1", "FingerDown_2"})
        if (Node* particle = ParticleController::createParticle(name))
            m_handParNode->addChild(particle);
    m_handBg->setVisible(true);
    runTimeline(m_guideIndex < m_curIndex ? "Show" : "Show_3");
    if (m_npcNode->isVisible())
        return;
    m_npcNode->setPosition(-650, -140);
    m_npcNode->setVisible(true);
    m_npcNode->runAction(MoveTo::create(0.3f, {-22, -140}));
}

Node* BuildListView::getGuideNode(const std::string& name)
{
    if (name == "build")
        return m_upBtn;
    if (!m_ready)
        return nullptr;
    m_guideItemId = atoi(name.c_str());
    const auto entry = std::ranges::find(m_itemIds, m_guideItemId);
    if (entry != m_itemIds.end() && entry != m_itemIds.begin())
    {
        refeash(static_cast<int>(entry - m_itemIds.begin()));
        tellGuide("LI_" + std::to_string(m_guideItemId));
    }
    return nullptr;
}

// Handlers

void BuildListView::onCreateOrUpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_arcView && !m_arcView->getAniState())
    {
        LOG_INFO("the arc still moves");
        return;
    }
    const Guided* quest = guided();
    if (m_guideState == opening || (quest && quest->type != m_curItemId))
        return;
    if (city())
        city()->onMoveToBuildAndOpen(m_pos, 1, 0.25f, false, false);
    PopupViewController::getInstance()->addPopupInView(BuildUpgradeView::create(m_curItemId, m_pos), true,
                                                       false, false, true);
    tellGuide("LI_build");
}

void BuildListView::onCloseView()
{
    post(PopupViewController::allClosed);
    if (city())
        city()->hideTmpBuild(m_pos);
    closeSelf();
}

bool BuildListView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    if (isTouchInside(m_upNode, touch))
        m_upBtn->ccTouchBegan(touch, event);
    return true;
}

void BuildListView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    if (isTouchInside(m_upNode, touch) && m_upBtn->isEnabled())
        return m_upBtn->ccTouchEnded(touch, event);
    if (!m_arcView || !m_arcView->hasTouchBegunInside())
        onCloseView();
}
