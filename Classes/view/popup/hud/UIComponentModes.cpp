/*
 * Decides which parts of the head-up display are visible for the current scene and for the panel
 * open over it. onSceneChanged() lays down a common state and lets the scene's branch correct it;
 * showPopupView() does the same for a panel's mode. The state lives in the nodes' own visibility,
 * so a later call overrides an earlier one and the order counts. A second title layer, m_oldTitle,
 * is made on first need and has to be shown, hidden and named along with the main one. The
 * remaining methods slide the bars, introduce the world map and light the city fire.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/MailController.h"
#include "controller/PhasedQuestController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/HudModes.h"
#include "view/popup/hud/UIComponentOldTitle.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/world/WorldPopupOnceView.h"
#include "view/shapes/Particles.h"

// What shows over which scene and which panel

template <class... Nodes>
static void show(bool visible, const Nodes&... nodes)
{
    // The count comes from the pack itself, so it cannot disagree with the list of nodes. The cast
    // brings members of different node types to the one pointer type.
    CCCommonUtils::setNodeShow(visible, sizeof...(nodes), static_cast<Node*>(nodes.getObject())...);
}

static bool isInCity()
{
    // sceneCityAgain is a different id, so it does not count as the city here.
    return SceneController::getInstance()->currentSceneId == SceneController::sceneCity;
}

using enum HudModes::Mode;

// Works in two passes: the first switch settles the title and the main parts, the second adds the
// extras of single modes. Between them the extras are all hidden, so nothing stays over from the
// panel before.
void UIComponent::showPopupView(int mode, bool /*flag*/)
{
    show(false, m_mailReturn, m_newuserHelpNode, m_allianceTipNode);
    show(true, m_popupTitleBg2, m_powerAndBgNode, m_otherPartNode, m_targetGuideNode);
    setTestFBNodeVisible(false);
    setLotteryNodeVisible(false);
    setCrossServiceNodeVisible(false);

    // m_oldTitle stays null until a panel has needed it, hence the check.
    const auto hidePadTitle = [&]
    {
        if (isHD() && m_oldTitle)
            m_oldTitle->setVisible(false);
    };
    switch (mode)
    {
    // Leaves the title as the panel before had it; the second switch makes the few changes that
    // the reader needs.
    case mailReader:
        break;
    case minimap:
        hidePadTitle();
        show(false, m_uiTitle, m_popupReturnBtn, m_popupTitleName, m_UserNode, m_queueNode, m_goldNode,
             m_UIQuestNode, m_rightNode, m_inUiTitle, m_mainControlNode, m_faveNode, m_miniNode,
             m_homeBackBtn, m_worldBtn, m_worldUINode);
        break;
    case ownTitle:
        if (hasPadTitle())
            showPadTitle(mode);
        // The pad title shows a return button of its own, so the main one appears only without it.
        show(!hasPadTitle(), m_popupReturnBtn);
        show(true, m_uiTitle);
        show(false, m_popupTitleName, m_UserNode, m_queueNode, m_goldNode, m_UIQuestNode, m_rightNode,
             m_faveNode, m_miniNode, m_inUiTitle, m_mainControlNode);
        break;
    case achievementFinished:
        hidePadTitle();
        show(false, m_popupReturnBtn, m_uiTitle, m_popupTitleName, m_UserNode, m_queueNode, m_goldNode,
             m_rightNode, m_faveNode, m_miniNode);
        CheckGuideUIShow();
        // Comes after CheckGuideUIShow(), so the main controls end up visible whatever that call
        // did to them.
        show(true, m_mainControlNode);
        show(!isInCity(), m_homeBackBtn);
        show(isInCity(), m_worldBtn);
        break;
    default:
        showTitleBar(mode);
    }

    // Has to stand before the second switch, which turns single ones of these on again.
    show(false, m_goldNewNode, m_wrireMailBtn, m_mailBtnsNode, m_LongJingNode, m_googlePlayNode);
    if (isHD() && m_oldTitle)
        show(false, m_oldTitle->m_wrireMailBtn, m_oldTitle->m_mailBtnsNode);
    switch (mode)
    {
    case store:
    case sacrifice:
    case merchant:
    case eventPanel:
        show(true, m_goldNewNode);
        break;
    case mailBox:
        // The delete state is reset together with the buttons below: the box opens with the cancel
        // and delete-all buttons hidden.
        MailController::getInstance()->delState = false;
        // m_oldTitle needs no null check here, because this mode went through showTitleBar()
        // above, which makes the pad title whenever hasPadTitle() holds.
        if (hasPadTitle())
        {
            show(true, m_oldTitle->m_mailBtnsNode);
            show(false, m_oldTitle->m_cancelDelMailBtn, m_oldTitle->m_delAllMailBtn);
        }
        else
        {
            show(true, m_mailBtnsNode);
            show(false, m_cancelDelMailBtn, m_delAllMailBtn);
        }
        break;
    case achievements:
        show(GlobalData::isGoogle(), m_googlePlayNode);
        break;
    case longJingStore:
        show(true, m_LongJingNode);
        break;
    case mailReader:
        // Swaps the usual return button for m_mailReturn, which the start of the method had
        // hidden.
        show(true, m_uiTitle, m_mailReturn);
        show(false, m_popupReturnBtn, m_popupTitleName, m_popupTitleBg2);
        break;
    default:
        break;
    }
    setActivityStatus();
}

/** Made by the first panel that needs it. */
void UIComponent::showPadTitle(int mode)
{
    // A title that exists already only changes its mode. Its text needs no copying, since
    // setPopupTitleName() writes to both titles from the moment the second one is there.
    if (m_oldTitle)
    {
        m_oldTitle->updateShowUIComponentByType(mode);
        return;
    }
    m_oldTitle = UIComponentOldTitle::create(mode);
    // Until the delegate is set, presses on the title's buttons are dropped.
    m_oldTitle->setDelegate(this);
    addChild(m_oldTitle);
    // The panel may have told its title before.
    setPopupTitleName(m_popupTitleName->getString(), m_popupTitleName->getColor());
}

// The usual title for modes without a branch of their own. It overrides part of what
// showPopupView() has just shown. With sacrifice, for instance, m_UserNode appears while the
// power, the other part, the target guide and the title's ground go; with bareTitle only the
// ground goes.
void UIComponent::showTitleBar(int mode)
{
    if (hasPadTitle())
    {
        showPadTitle(mode);
        // An earlier mode or UIHide() may have hidden the layer, and updating its mode does not
        // show the layer itself.
        m_oldTitle->setVisible(true);
        show(false, m_uiTitle, m_popupReturnBtn, m_popupTitleName);
    }
    else
    {
        if (m_oldTitle)
            m_oldTitle->setVisible(false);
        show(true, m_uiTitle, m_popupReturnBtn);
        show(mode != merchant, m_popupTitleName);
    }
    const bool showsResources = mode == sacrifice || mode == merchant;
    show(showsResources, m_UserNode);
    show(!showsResources, m_powerAndBgNode, m_otherPartNode, m_targetGuideNode);
    show(!showsResources && mode != bareTitle, m_popupTitleBg2);
    show(false, m_goldNode, m_queueNode, m_UIQuestNode, m_rightNode, m_fireNode, m_mainControlNode,
         m_faveNode, m_miniNode);
    show(true, m_inUiTitle);
    show(isInCity(), m_homeBackBtn);
    show(!isInCity(), m_worldBtn);
    if (!isInCity())
        show(false, m_worldUINode);
}

void UIComponent::showResourceBar(bool visible)
{
    show(visible, m_UserNode);
    show(!visible, m_otherPartNode, m_targetGuideNode, m_powerAndBgNode);
    // Hidden in both cases, whether the resources come or go.
    show(false, m_goldNewNode);
    if (!visible)
        CheckGuideUIShow();
}

void UIComponent::hideReturnBtn()
{
    show(false, m_popupReturnBtn);
}

void UIComponent::setPopupTitleName(const std::string& title, const Color3B& color)
{
    const auto write = [&](const Bound<CCLabelQJ>& label)
    {
        label->setString(title);
        label->setColor(color);
    };
    write(m_popupTitleName);
    if (m_oldTitle)
        write(m_oldTitle->m_popupTitleName);
}

void UIComponent::UIHide()
{
    show(false, m_UserNode, m_goldNewNode, m_mainControlNode, m_uiTitle, m_UIQuestNode, m_queueNode);
    // The pad title is a child of this component and not of m_uiTitle, so hiding m_uiTitle does
    // not reach it.
    if (isHD() && m_oldTitle)
        m_oldTitle->setVisible(false);
    setTestFBNodeVisible(false);
    setLotteryNodeVisible(false);
    setCrossServiceNodeVisible(false);
}

// Moves the upper and the lower bar out of place at once, or slides them back in 0.3 seconds.
void UIComponent::UIMove(bool back)
{
    // Without this a second UIMove(true) would throw the bars out and slide them in again.
    if (m_barsInPlace == back)
        return;
    m_barsInPlace = back;
    setActivityStatus();
    // Both directions start from the displaced position, 200 above and 150 below the resting
    // points; for the way back this is where the slide begins.
    m_upNode->setPosition(m_upPoint + Point(0, 200));
    m_mainControlNode->setPosition(m_mainControlPoint - Point(0, 150));
    if (!back)
        return;
    m_upNode->runAction(MoveTo::create(0.3F, m_upPoint));
    m_mainControlNode->runAction(MoveTo::create(0.3F, m_mainControlPoint));
}

// Scenes

void UIComponent::onSceneChanged(RefObject* /*object*/)
{
    const int scene = SceneController::getInstance()->currentSceneId;
    // A building can be on the move only in the city, so leaving it cancels the move.
    if (scene != SceneController::sceneCity)
        onCancelMoveBuild();
    show(true, m_allianceTipNode);
    onChangeShowRes(scene == SceneController::sceneDragonValley);
    setVisible(true);
    show(true, m_dragonGetTipsNode, m_UserNode, m_UserResBg, m_otherPartNode, m_targetGuideNode,
         m_goldNewNode, m_powerAndBgNode);
    show(false, m_uiTitle);
    if (isHD() && m_oldTitle)
        m_oldTitle->setVisible(false);
    CheckGuideUIShow();
    show(false, m_homeBackBtn, m_homeBackBtnTitle, m_popupReturnBtn, m_popupTitleName, m_queueNode);
    show(true, m_worldBtn, m_worldBtnTitle, m_goldNode);
    // The world keeps its queue cells; in other scenes they are removed.
    if (scene != SceneController::sceneWorld)
    {
        m_queueCell->removeAllChildren();
        show(false, m_cdBG, m_expansionNode);
    }
    m_queueNode->setPosition(145, byScreen(150, 300));
    show(false, m_worldUINode, m_rightNode, m_faveNode, m_miniNode, m_newuserHelpNode, m_tileCoordinateNode,
         m_findMonsterNode);
    show(true, m_status, m_mainControlNode, m_inUiTitle);
    setLotteryNodeVisible(false);
    setTestFBNodeVisible(false);
    setCrossServiceNodeVisible(false);
    // With a phased quest the node is hidden for every scene, and adaptToCity() alone brings it
    // back. Without one its visibility is left as it was.
    if (PhasedQuestController::getInstance()->hasPhasedQuest())
        show(false, m_panicBuyingNode);

    // From here on the scene corrects the common state above, so its branch must not move in front
    // of it.
    switch (scene)
    {
    case SceneController::sceneCity:
        adaptToCity();
        break;
    case SceneController::sceneWorld:
        adaptToWorld();
        break;
    case SceneController::sceneBattle:
        show(false, m_UserNode, m_goldNewNode, m_mainControlNode, m_UIQuestNode, m_queueNode, m_rightNode);
        show(true, m_homeBackBtn);
        break;
    case 3:
    case 4:
    case 7:
    case 8:
    case 9:
    case SceneController::scenePve:
    case SceneController::sceneCityAgain:
        show(true, m_homeBackBtn);
        break;
    case SceneController::sceneDragonValley:
        show(false, m_worldBtn, m_worldBtnTitle);
        show(true, m_homeBackBtn, m_homeBackBtnTitle);
        break;
    default:
        break;
    }

    showCityFireBtn(nullptr);
    // Stands after the switch, so the guide has its say over what the scene has shown.
    if (GuideController::share()->isInNewGuide())
    {
        m_isNewGuide = true;
        showNewGuideUI(false);
    }
    updateHelper();
    updateHelperNum();
    showTargetGuideView(scene == SceneController::sceneCity);
}

void UIComponent::adaptToCity()
{
    constexpr int lastLevelOfNewPlayers = 9;
    const float half = Director::shared()->getWinSize().height / 2;
    const UserDefaults* defaults = UserDefaults::shared();
    // The last level is included: 9 still gets the help, 10 does not. The flag is kept per player,
    // so several players on one device do not share it.
    if (FunBuildController::getInstance()->getMainCityLv() <= lastLevelOfNewPlayers &&
        !defaults->getBool("isNewUserHelpOn_" + defaults->getText("game_uid")))
    {
        show(true, m_newuserHelpNode);
        m_newuserHelpNode->setPositionY(half);
    }
    m_testFeedBackNode->setPositionY(half - 120);
    setTestFBNodeVisible(true);
    setLotteryNodeVisible(true);
    if (PhasedQuestController::getInstance()->hasPhasedQuest())
        show(true, m_panicBuyingNode);
}

void UIComponent::adaptToWorld()
{
    show(true, m_findMonsterNode, m_UserNode, m_goldNewNode, m_queueNode, m_miniNode, m_worldUINode,
         m_homeBackBtn, m_homeBackBtnTitle, m_tileCoordinateNode);
    // Takes back nodes that onSceneChanged() has just shown, among them the world button, whose
    // place the way home takes.
    show(false, m_dragonGetTipsNode, m_woodBarNode, m_foodBarNode, m_ironBarNode, m_stoneBarNode, m_worldBtn,
         m_worldBtnTitle, m_status, m_UIQuestNode, m_powerAndBgNode);
    setCrossServiceNodeVisible(true);
    // The map view may not exist yet, so it is tested before its mode is asked.
    if (WorldMapView::instance() && !WorldMapView::isMiniMapModel())
        show(true, m_faveNode);
    changeMiniMapIcon();
    m_queueNode->setPosition(145, byScreen(180, 360));
    onCreateCropSceneUI();
    introduceWorld();
}

/** On the player's first visit, and on the next but one after his city was built anew. */
void UIComponent::introduceWorld()
{
    WorldController* world = WorldController::getInstance();
    UserDefaults* defaults = UserDefaults::shared();
    const std::string key = player().uid + "isFirstPop";
    // A pending monster search holds the popup back without marking it as seen, so it can still
    // open on a later visit.
    if (!GuideController::share()->isInTutorial() && !world->isMonsterSearchPending && !defaults->getInt(key))
    {
        SoundController::sharedSound()->playEffects("ui_confirm");
        openPopup(WorldPopupOnceView::create());
        defaults->setInt(key, 1);
        defaults->flush();
    }
    world->isMonsterSearchPending = false;
    // Has to follow the test above. With a stored 1 and this flag set, the present visit shows
    // nothing and stores 0; the next one opens the popup and stores 1. Resetting first would open
    // it at once.
    if (world->isGotoWorldPending)
    {
        defaults->setInt(key, 0);
        defaults->flush();
        world->isGotoWorldPending = false;
    }
}

// The city on fire

void UIComponent::showCityFireBtn(RefObject* /*object*/)
{
    updateTime(0);
}

// Can be called again and again: the flames are added only while their node is empty.
void UIComponent::checkCityFire(float /*seconds*/)
{
    constexpr int iconTag = 88;
    constexpr int flamesTag = 99;
    constexpr int lightTag = 199;
    const GlobalData* data = GlobalData::shared();
    Node* flames = m_fireNode->getChildByTag(flamesTag);
    // An end time equal to the present counts as over: with an end of 1000 the city burns at 999
    // and not at 1000.
    if (data->cityFireEndTime <= WorldController::getInstance()->getTime() || !isInCity())
    {
        show(false, m_fireNode);
        // Emptying the node also lets the next fire build its flames anew, as children still in it
        // would stop that below.
        if (flames)
            flames->removeAllChildren();
        return;
    }
    show(true, m_fireNode);
    show(false, m_helperNode);
    if (!flames || flames->getChildrenCount() > 0)
        return;
    const bool isOnGrid = data->cityGridType != 0;
    // A missing child, or one that is no sprite, gives null and leaves the icon alone.
    if (auto* icon = dynamic_cast<Sprite*>(m_fireNode->getChildByTag(iconTag)))
        icon->setDisplayFrame(
            CCLoadSprite::loadResource(isOnGrid ? "icon_burning.png" : "icon_burning2.png"));
    addParticles(flames, isOnGrid ? "BrokenCity_" : "BrokenCityFire_", 4, {isOnGrid ? 0.f : 5.f, 0});
    addParticles(flames, "CombustionUI_", 2, {-320, 0});
    if (Node* light = m_fireNode->getChildByTag(lightTag))
        light->setVisible(false);
}
