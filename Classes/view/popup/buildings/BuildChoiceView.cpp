/*
 * Lets the player choose what to build on a slot. updateInfo turns the place's list of types into
 * the entries of the arc and, under the same indices, into m_itemIds and m_lockTexts. A turn of
 * the arc or a wish of the tutorial goes through refeash, which makes one entry current, previews
 * it and writes its texts, and the button then opens the panel from createStart for that type.
 * Which types there are, how many may stand and what the camera does comes from the virtual
 * methods of the place.
 */
#include "view/popup/buildings/BuildChoiceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/ArcInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/guiExt/ArcScrollView.h"

#include <algorithm>

namespace
{
constexpr int arcType = 1;
constexpr int framedArc = 2;

// The building style is part of the file name: "pic" of "hut" with style 2 gives "hut_2.png".
std::string pictureOf(int type)
{
    return rowOf(type)->getText("pic") + "_" + std::to_string(GlobalData::shared()->buildingPicStyle) +
           ".png";
}

/** A text directly below another. */
void placeBelow(CCLabelQJ* label, const CCLabelQJ* upper)
{
    // Reads the height that the upper text has now, so that text must be set before. With the
    // upper one at 100 and 40 high, the label goes to 60.
    label->setPositionY(upper->getPositionY() - upper->getShownSize().height);
}
} // namespace

BuildChoiceView::BuildChoiceView() = default;
BuildChoiceView::~BuildChoiceView() = default;

// The layout must be loaded before updateInfo, which writes to the bound labels at once.
// updateInfo also calls the place's virtual methods, so whatever they read has to be ready before
// init.
bool BuildChoiceView::init(int pos)
{
    ArcPopupBaseView::init(arcType);
    setIsHDPanel(true);
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("OptBuildView02", this, this);
    updateInfo(pos);
    m_openCount = 0;
    return true;
}

// Bindings

bool BuildChoiceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnNode1, m_arcNode, m_upNode, m_upBtn, m_upBtnMsgLabel, m_nameLabel, m_titleLvNode,
                 m_titleLvBG, m_desLabel, m_lockLabel, m_numLabel, m_moveNode, m_guidNode);
}

ControlHandler BuildChoiceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCreateOrUpClick", &BuildChoiceView::onCreateOrUpClick);
}

// On and off the stage

void BuildChoiceView::onEnter()
{
    ArcPopupBaseView::onEnter();
    // The count is still 0 at the first entry, so the camera is moved here only when the view
    // comes back to the stage.
    if (m_openCount > 0)
        moveCamera();
    ++m_openCount;
    // For this one second getGuideNode gives the tutorial nothing but the build button.
    scheduleOnce(&BuildChoiceView::onInitEnd, 1);
}

void BuildChoiceView::onExit()
{
    // A later entry has to wait for its own onInitEnd again.
    m_ready = false;
    ArcPopupBaseView::onExit();
}

void BuildChoiceView::onInitEnd(float /*seconds*/)
{
    m_ready = true;
}

// The list

void BuildChoiceView::updateInfo(int pos)
{
    const int wanted = GuideController::share()->getWillBuildItemId();
    m_pos = pos;
    m_upBtnMsgLabel->setString(localText("102277"));
    m_btnNode1->setVisible(true);
    m_btnNode1->setScale(0);
    m_btnNode1->runAction(EaseElasticIn::create(ScaleTo::create(0.3f, 1)));

    // Both lists are emptied together, since addType appends to them and to the entries in step
    // and one index serves all three.
    m_itemIds.clear();
    m_lockTexts.clear();
    std::vector<int> types = numbersOf(typesFor(pos));
    // The place names the best type first, but the arc opens on its last entry by default. "7;8;9"
    // becomes 9, 8, 7, and index 2 is the best one, 7.
    std::ranges::reverse(types);
    ValueArray* entries = ValueArray::create();
    int chosen = -1;
    // addType has to come first in the condition: back() is the new type only if one was added,
    // and on an empty list it would be undefined.
    for (const int type : types)
        if (addType(type, entries) && wanted > 0 && wanted == m_itemIds.back())
            chosen = entries->count() - 1;
    // Without entries this gives 0, which refeash then turns away as out of range.
    if (chosen < 0)
        chosen = std::max(entries->count() - 1, 0);

    m_arcNode->removeAllChildren();
    m_arcView = ArcScrollView::create(entries, framedArc, chosen);
    if (m_arcView)
    {
        m_arcView->setCallback(this, &BuildChoiceView::arcButtonClick);
        m_arcNode->addChild(m_arcView);
    }
    refeash(chosen);
}

// Leaves out a type that has reached its number, such as 4 built of 4 allowed. Locked types do get
// an entry, with the reason in m_lockTexts. An allowed number of 0 sets no bound.
bool BuildChoiceView::addType(int type, ValueArray* entries)
{
    const int allowed = getAllowed(type);
    if (allowed > 0 && getBuilt(type) >= allowed)
        return false;
    const std::string lockText = getLockText(type);
    // The count before the add is the index that this entry will have. The autorelease gives up
    // the reference from new, so the array is what keeps the entry.
    auto* entry = new ArcInfo(entries->count(), CCCommonUtils::getNameById(std::to_string(type)),
                              pictureOf(type), !lockText.empty(), 100, -1, "");
    entry->autorelease();
    entries->add(entry);
    m_itemIds.push_back(type);
    m_lockTexts.push_back(lockText);
    return true;
}

// For a locked type this names only those required buildings that the place doesn't have. If none
// is missing, the heading alone remains, which is not empty and so still marks the entry as
// locked. An unlocked type gets the limit text of the place instead.
std::string BuildChoiceView::getLockText(int type) const
{
    FunBuildInfo building(rowOf(type));
    if (building.isUnLock())
        return getLimitText(type);
    std::string text = localText("102130") + " ";
    const char* separator = "";
    for (const auto& [neededType, level] : pairsOf(building.building))
    {
        if (hasBuilding(neededType, level))
            continue;
        text += separator + CCCommonUtils::getNameById(std::to_string(neededType)) + " " +
                localText("102272", {std::to_string(level)});
        separator = ",";
    }
    return text;
}

// Expects m_itemIds and m_lockTexts to be filled. An index outside them, as with an empty list,
// changes nothing.
void BuildChoiceView::refeash(int index)
{
    if (index < 0 || index >= static_cast<int>(m_itemIds.size()))
        return;
    m_curIndex = index;
    m_curItemId = m_itemIds[index];
    preview(m_curItemId);
    m_nameLabel->setString(CCCommonUtils::getNameById(std::to_string(m_curItemId)));
    m_titleLvNode->setScaleX(0);
    m_titleLvNode->runAction(EaseElasticIn::create(ScaleTo::create(0.3f, 1)));
    m_titleLvBG->runAction(FadeIn::create(0.5f));
    m_nameLabel->runAction(FadeIn::create(0.5f));
    m_desLabel->setString(localText(rowOf(m_curItemId)->getText("destip")));
    m_desLabel->runAction(FadeIn::create(0.5f));
    // Comes after the description is set, because the lock text is placed by the height of that
    // description.
    placeBelow(m_lockLabel, m_desLabel);
    m_lockLabel->setString(m_lockTexts[index]);
    m_lockLabel->runAction(FadeIn::create(0.5f));
    showCount(m_curItemId);
}

void BuildChoiceView::showCount(int type)
{
    const int allowed = getAllowed(type);
    const int built = getBuilt(type);
    // Missing required buildings don't disable the button; only a reached number or a limit text
    // does. A type with a single place needs no check here, since addType drops it once it stands.
    m_upBtn->setEnabled((allowed < 2 || built < allowed) && getLimitText(type).empty());
    // The label is cleared because it may still hold the count of the entry shown before.
    if (allowed < 2)
        return m_numLabel->setString("");
    placeBelow(m_numLabel, m_lockLabel);
    // The second number is getPlaces, which a place may override to give fewer than are allowed. A
    // locked type shows its count only where countsLocked says so.
    m_numLabel->setString(m_lockTexts[m_curIndex].empty() || countsLocked()
                              ? localText("102167", {std::to_string(built), std::to_string(getPlaces(type))})
                              : "");
    m_numLabel->runAction(FadeIn::create(0.5f));
}

// The arc calls this without arguments, so the new index is read from the arc itself. The tutorial
// goes on only if this is the type it last asked for.
void BuildChoiceView::arcButtonClick()
{
    refeash(m_arcView->m_currentIndex);
    if (m_curItemId != m_guideItemId)
        return;
    guideReached();
    playTimeline("Loop");
    tellGuide("LI_" + std::to_string(m_curItemId));
}

Node* BuildChoiceView::getGuideNode(const std::string& name)
{
    if (name == "build")
        return m_upBtn;
    if (!m_ready)
        return nullptr;
    // Any name but "build" is read as a type. It is remembered even if the arc can't show it now,
    // so that arcButtonClick recognises it later.
    m_guideItemId = wholeOf(name);
    const auto entry = std::ranges::find(m_itemIds, m_guideItemId);
    if (entry != m_itemIds.end() && entry != m_itemIds.begin())
    {
        refeash(static_cast<int>(entry - m_itemIds.begin()));
        tellGuide("LI_" + std::to_string(m_guideItemId));
    }
    return nullptr;
}

// Handlers

void BuildChoiceView::onCreateOrUpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_arcView && !m_arcView->getAniState())
    {
        LOG_INFO("the arc still moves");
        return;
    }
    // By default an empty list stops here, so createStart gets a type that refeash has set.
    if (!mayStart())
        return;
    moveCamera();
    openPanel(createStart(m_curItemId));
    tellGuide("LI_build");
}

void BuildChoiceView::onCloseView()
{
    // The preview is taken off the slot while the view is still whole; closeSelf comes last.
    post(PopupViewController::allClosed);
    preview(0);
    closeSelf();
}

// The button gets its touches from here and not by itself. True is returned everywhere, since
// ccTouchEnded must also hear of touches beside the arc in order to close the view.
bool BuildChoiceView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    if (isTouchInside(m_upNode, touch))
        m_upBtn->ccTouchBegan(touch, event);
    return true;
}

// A release over the enabled button goes to the button. Elsewhere, and over the disabled button
// too, it closes the view unless the touch began in the arc.
void BuildChoiceView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    if (isTouchInside(m_upNode, touch) && m_upBtn->isEnabled())
        return m_upBtn->ccTouchEnded(touch, event);
    if (!m_arcView || !m_arcView->hasTouchBegunInside())
        onCloseView();
}
