/*
 * Puts a hopping bubble over an idle building and opens a panel when it is tapped. The building
 * key carries the type in its thousands, and the type picks both the icon and the panel. onPlay,
 * the end of the timeline and a rest of 4 seconds in onplayNext follow one another in a circle
 * that onEnter starts.
 */
#include "scene/cropscene/BuildFree.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/research/ResearchRecords.h"
#include "view/popup/research/ScienceView.h"

#include <algorithm>

namespace
{
using enum FunBuildController::Type;

constexpr int commonSheet = 1;
constexpr float rest = 4; // seconds

// This decides more than the icons: in onBtnClick a type listed here that is neither academy nor
// hospital opens the panel for soldiers. A type added to the table gets that panel too.
constexpr std::pair<int, const char*> icons[] = {
    {barracks, "icon_bInfantry.png"},   {stable, "icon_bcavalry.png"},    {archeryRange, "icon_barcher.png"},
    {siegeWorkshop, "icon_bsiege.png"}, {trapWorkshop, "icon_btrap.png"}, {hospital, "icon_bwounded.png"},
    {academy, "icon_technology.png"}};
} // namespace

BuildFree* BuildFree::create(int buildKey)
{
    return createWith<BuildFree>(&BuildFree::initBuildFreeCCB, buildKey);
}

bool BuildFree::initBuildFreeCCB(int buildKey)
{
    CCLoadSprite::doResourceByCommonIndex(commonSheet, true);
    m_buildKey = buildKey;
    CCBLoadFile("BuildFree", this, this);
    addBuildIcon();
    m_Btn->setTouchPriority(5);
    return true;
}

void BuildFree::addBuildIcon()
{
    // Whole division leaves the type: a key of 423005 gives 423.
    const auto* icon = std::ranges::find(icons, m_buildKey / 1000, &std::pair<int, const char*>::first);
    m_IconNode->addChild(CCLoadSprite::createSprite(icon == std::end(icons) ? "" : icon->second));
    m_IconNode->setScale(1);
}

bool BuildFree::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_IconNode, m_Btn, m_glowEffNode, m_guideNode);
}

ControlHandler BuildFree::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onBtnClick", &BuildFree::onBtnClick);
}

// It hops, and rests for a while

void BuildFree::onEnter()
{
    CCAniNode::onEnter();
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(this, &BuildFree::onplayNext);
    // Comes after the callback is set, so that the end of the first run already leads to
    // onplayNext.
    onPlay();
}

void BuildFree::onplayNext()
{
    scheduleOnce(&BuildFree::onPlay, rest);
}

void BuildFree::onPlay(float /*unused*/)
{
    playTimeline("Default");
}

void BuildFree::onBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // While another popup is open the tap does nothing at all; the arrow and the glow stay too.
    if (PopupViewController::getInstance()->getCurrentPopupView())
        return;
    const int type = m_buildKey / 1000;
    bool guides = true;
    if (type == academy)
    {
        // A position that is not in the map yields category 0, since operator[] adds a missing key
        // with that value.
        std::map<int, int> categories = categoriesByPosition();
        openPanel(ScienceView::create(m_buildKey, categories[1]));
    }
    else if (type == hospital)
    {
        openPanel(BuildingHospitalPopUpView::create(
            FunBuildController::getInstance()->getFunbuildById(m_buildKey)));
        guides = false;
    }
    else if (std::ranges::count(icons, type, &std::pair<int, const char*>::first) > 0)
    {
        openPanel(ProductionSoldiersView_New::create(m_buildKey));
    }
    else
    {
        // Other types open nothing and do not tell the guide, but the arrow and the glow are still
        // cleared below.
        guides = false;
    }
    if (guides)
        tellGuide("BU_", type, "_buildfree");
    post("msg.hide.fly.arrow");
    hideGlowEff();
}
