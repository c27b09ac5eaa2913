/*
 * Runs the front panel of a research building, with its category buttons and a bar for the
 * research under way. init builds the layout with the names hidden; onEnter then plays FadeIn, and
 * only when that ends are the categories filled in and the panel counted as open. A press goes
 * through playClose, which notes the position and plays FadeOut, and AnimationClose at its end
 * opens the category or goes back. Meanwhile update looks the running research up afresh at every
 * call, so the panel keeps no copy of it.
 */
#include "view/popup/research/ScienceListView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCThreadManager.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ScienceController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/research/ResearchRecords.h"
#include "view/popup/research/SciencePopupView.h"
#include "view/popup/research/ScienceView.h"
#include "view/shapes/ClippedBar.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/TiledGround.h"

#include <algorithm>
#include <cmath>

namespace
{
// Width of the clip when the research is done; update scales the elapsed share of the time to it.
constexpr double fullBarWidth = 342;
// Shares m_chosenPosition with the category positions, which start at 1, so it must stay outside
// their range.
constexpr int goBack = 0;

ScienceItemInfo* findRunningResearch()
{
    // Taken by reference, because the address of the map's own entry is returned; a copy would be
    // gone by then.
    for (auto& [id, research] : GlobalData::shared()->scienceInfo.itemMap)
    {
        if (isBeingResearched(research))
            return &research;
    }
    return nullptr;
}

std::string titleOf(int buildKey)
{
    const FunBuildInfo* building = FunBuildController::getInstance()->getFunbuildById_2(buildKey);
    if (!building) // the tutorial's tree belongs to none
        return localText("121994");
    // A building at the top level, or above it, gets a fixed title; below it the title is the
    // name, a space and a text with the level.
    if (building->level >= GlobalData::shared()->maxBuildingLevel)
        return localText("102183");
    return localText(building->name) + " " + localText("102272", {std::to_string(building->level)});
}
} // namespace

ScienceListView* ScienceListView::create(int buildKey)
{
    return createWith<ScienceListView>(&ScienceListView::init, buildKey);
}

bool ScienceListView::init(int buildKey)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8, 4});
    m_buildKey = buildKey;
    addBackground();
    loadLayout(this, "ScienceListView", Director::shared()->getWinSize());
    hideNames();
    // The extra height is cut to whole thirds: 100 gives 33, so the main node rises by 66 and the
    // other node by 33.
    const float third = std::trunc(getExtendHeight() / 3);
    m_mainNode->moveBy(0, 2 * third);
    m_sceinceNode->moveBy(0, third);

    setTitleName(titleOf(buildKey));
    m_desLabel->setString(localText("121990"));
    addFires();
    CCCommonUtils::setButtonTitle(m_btn, localText("120153"));
    // Has to follow loadLayout, which binds the bar, and come before update, which sets the size
    // of this clip.
    m_progressClip = clipBar(m_progrossBar);
    m_timeText->setZOrder(1);
    // Fills in the texts and the bar at once, as regular updates are scheduled only in onEnter.
    // The argument is ignored.
    update(1);
    observeOnStage(this, ScienceController::researchFinish, &ScienceListView::stopCircleGlow);
    return true;
}

void ScienceListView::addBackground()
{
    constexpr float tile = 200; // the last one goes on behind the title bar
    const float scale = screenZoom();
    const TiledGround ground{
        .bottom = -100, .anchor = {0, 1}, .scaleX = scale, .scaleY = scale, .fadesIn = true};
    // The tiles reach one scaled tile above the window: a height of 1000 at a zoom of 1.5 asks for
    // 1000 + 300 = 1300.
    addChild(ground.upTo(std::trunc(Director::shared()->getWinSize().height) + tile * scale));
}

void ScienceListView::addFires()
{
    addParticles(m_fireNode1, "UiFire_", 4);
    addParticles(m_fireNode2, "UiFire_", 4);
}

// Bindings

bool ScienceListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Unpacks the array so that the layout's numbered names land in order: m_icon1Node goes to
    // entry 0, which categoryAt calls position 1. Another array size would not compile here.
    auto& [first, second, third, fourth] = m_categories;
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_sceinceNode, m_fireNode1, m_fireNode2, m_desLabel, m_nameText,
                 m_descriptionText, m_timeText, m_hintText, m_btn, m_progressBG, m_progrossBar, m_bottomNode,
                 m_bgContainer, m_node1, m_node2, m_node3, m_node4, m_node5, m_icon5Node, m_name5Label,
                 m_btn5)
        .as("m_icon1Node", first.icon)
        .as("m_icon2Node", second.icon)
        .as("m_icon3Node", third.icon)
        .as("m_icon4Node", fourth.icon)
        .as("m_name1Label", first.name)
        .as("m_name2Label", second.name)
        .as("m_name3Label", third.name)
        .as("m_name4Label", fourth.name)
        .as("m_name1BG", first.nameBG)
        .as("m_name2BG", second.nameBG)
        .as("m_name3BG", third.nameBG)
        .as("m_name4BG", fourth.nameBG)
        .as("m_btn1", first.button)
        .as("m_btn2", second.button)
        .as("m_btn3", third.button)
        .as("m_btn4", fourth.button)
        .as("m_crNode1", first.glow)
        .as("m_crNode2", second.glow)
        .as("m_crNode3", third.glow)
        .as("m_crNode4", fourth.glow);
}

ControlHandler ScienceListView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtn1Click", &ScienceListView::onBtn1Click)
        .does("onBtn2Click", &ScienceListView::onBtn2Click)
        .does("onBtn3Click", &ScienceListView::onBtn3Click)
        .does("onBtn4Click", &ScienceListView::onBtn4Click)
        .does("onBtn5Click", &ScienceListView::onBtn5Click)
        .does("onClearCDClick", &ScienceListView::onClearCDClick);
}

// On and off the stage

void ScienceListView::onEnter()
{
    PopupBaseView::onEnter();
    // The panel can enter more than once, and names filled in during an earlier stay must not show
    // while it fades in.
    hideNames();
    loadSheets({4});
    m_chosenPosition = -1;
    playTimeline("FadeIn", &ScienceListView::AnimationCallback);
    scheduleUpdate();
}

void ScienceListView::onExit()
{
    unscheduleAllSelectors();
    // From here until the next FadeIn ends, getGuideNode gives null again.
    m_hasOpened = false;
    PopupBaseView::onExit();
}

// Data

void ScienceListView::update(float /*seconds*/)
{
    ScienceItemInfo* running = findRunningResearch();
    // The pointer serves as a flag: the button and both parts of the bar show only while a
    // research runs.
    m_btn->setVisible(running);
    m_progressBG->setVisible(running);
    m_progrossBar->setVisible(running);
    m_hintText->setString(running ? "" : localText("120154"));
    m_nameText->setString(running ? running->getName() : "");
    m_descriptionText->setString(running ? running->getDescription() : "");
    if (!running)
        return m_timeText->setString("");

    const int left = researchSecondsLeft(*running);
    m_timeText->setString(CCCommonUtils::timeLeftToCountDown(left, ":"));
    const int total = running->researchTime;
    // With 50 of 200 seconds left the width is 342 - 50 * 342 / 200 = 256.5. Capping the time left
    // at the total keeps the width from going below 0, and a total of 0 gives an empty bar instead
    // of a division by zero.
    const double width = total > 0 ? fullBarWidth - std::min(left, total) * fullBarWidth / total : 0;
    m_progressClip->setContentSize({static_cast<float>(width), m_progrossBar->getContentSize().height});
}

ScienceListView::Category* ScienceListView::categoryAt(int position)
{
    // Positions count from 1 and the array from 0. Both goBack and the -1 for no choice give null,
    // and AnimationClose relies on that.
    return position >= 1 && position <= researchTabs ? &m_categories[position - 1] : nullptr;
}

void ScienceListView::updateInfo()
{
    // Until this first runs the map is empty, so playClose turns away a press that comes before
    // the panel has faded in.
    m_categoryIds = categoriesByPosition();
    for (const auto& [position, category] : m_categoryIds)
    {
        const std::string id = std::to_string(category);
        updateScienceType(position, CCCommonUtils::getNameById(id), CCCommonUtils::getIcon(id));
    }
    for (const Category& category : m_categories)
        category.nameBG->setVisible(true);
}

void ScienceListView::updateScienceType(int position, const std::string& name, const std::string& icon)
{
    const Category* category = categoryAt(position);
    // This runs after each FadeIn, so the old icon has to go or the icons would pile up.
    category->icon->removeAllChildren();
    category->name->setString(name);
    category->icon->addChild(CCLoadSprite::createSprite(icon));
    if (position == 2)
        fitLabelWidth(category->name, byScreen(135, 220));
}

void ScienceListView::hideNames()
{
    for (const Category& category : m_categories)
    {
        category.nameBG->setVisible(false);
        category.name->setString("");
    }
}

Node* ScienceListView::getGuideNode(const std::string& categoryId)
{
    // The position found passes through categoryAt, so one outside its range gives null as well.
    const Category* category = m_hasOpened ? categoryAt(positionOfCategory(wholeOf(categoryId))) : nullptr;
    return category ? category->button.getObject() : nullptr;
}

// Timelines

void ScienceListView::AnimationCallback()
{
    // Taken off before the name is tested, so the callback serves a single timeline, whichever one
    // has ended.
    getAnimationManager()->setAnimationCompletedCallback(nullptr, nullptr);
    if (getAnimationManager()->getLastCompletedSequenceName() != "FadeIn")
        return;
    m_hasOpened = true;
    playCircleGlow();
    updateInfo();
}

// Follows the queue to its category: the key of the queue with the least time gives the research,
// its tab gives the category, and that gives the position whose glow node gets the particles.
// Without a queue the Default timeline plays; with one it is Loop, even if no glow could be
// placed.
void ScienceListView::playCircleGlow()
{
    const int qid = QueueController::getInstance()->getMinTimeQidByType(QueueInfo::research);
    if (qid == QueueController::noQueue)
    {
        playTimeline("Default", nullptr);
        return;
    }
    const int researchId = QueueController::getItemId(GlobalData::shared()->queueMap[qid].key);
    const Category* category = categoryAt(positionOfCategory(researchOf(researchId).tab));
    Node* glow = ParticleController::createParticle("researching");
    if (category && glow)
    {
        glow->setScale(1.2f);
        category->glow->addChild(glow);
    }
    playTimeline("Loop", nullptr);
}

void ScienceListView::playClose(int position, bool force)
{
    for (const Category& category : m_categories)
        category.glow->removeAllChildren();
    // Force lets through a position that has no category. Going back needs that, and so it also
    // works before the map is filled.
    if (!force && !m_categoryIds.contains(position))
        return;
    // Stored before the timeline starts, because AnimationClose takes no argument and reads the
    // choice from here.
    m_chosenPosition = position;
    hideNames();
    playTimeline("FadeOut", &ScienceListView::AnimationClose);
}

void ScienceListView::AnimationClose()
{
    // Going back destroys the panel, which must not happen inside its own timeline.
    if (m_chosenPosition == goBack)
        return CCThreadManager::getInstance()->runInMainThread(this, &ScienceListView::closeView);
    if (!categoryAt(m_chosenPosition))
        return;
    // An unforced playClose has checked that the position has an entry, and the forced one passes
    // goBack, handled above, so the lookup inserts nothing.
    const int category = m_categoryIds[m_chosenPosition];
    openPanel(ScienceView::create(m_buildKey, category));
    tellGuide("SC1_", category);
}

// Handlers

void ScienceListView::closeView(RefObject* /*object*/)
{
    PopupViewController::getInstance()->goBackPopupView(nullptr);
}

void ScienceListView::onClearCDClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Looked up again at the press: if the research has ended since the last update, nothing
    // opens.
    if (const ScienceItemInfo* running = findRunningResearch())
        openPopup(SciencePopupView::create(running->id));
}
