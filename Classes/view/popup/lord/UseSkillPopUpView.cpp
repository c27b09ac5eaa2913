/*
 * Shows the lord's skills as a horizontal row of cells and a panel from which the tapped one is
 * used. A cell posts its skill's id, onPicClick keeps it in m_skillId, and the panel, the button
 * and the countdown are all worked out from that id. Neither class stores cooldowns: both look
 * them up in GeneralManager and compare them with the world time on each tick. A use runs from
 * onUseClick, which checks stamina and running states, to sendUseSkillCommand, and the reply ends
 * in successCallBack, which chooses the effect by the skill's type.
 */
#include "view/popup/lord/UseSkillPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "Net/command/LordCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/ArmyInfo.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/GeneralSkillListPopUpView.h"
#include "view/popup/lord/SkillTexts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
/** What a skill does for the player who uses it. */
enum SkillType
{
    // readTables leaves out skills with a lower type. The bound equals march, the lowest type
    // handled here, so a new type below it would also need this value changed.
    firstUsable = 10,
    march = 10,
    blessing = 11,
    harvest = 12,
    sharedBlessing = 14,
    traps = 15,
    gift = 18,
    secondGift = 19,
    stamina = 20
};

// onUseClick does not send this one while stamina is full.
constexpr const char* staminaSkill = "622300";

int typeOf(const std::string& skillId)
{
    return rowOf(skillId)->getInt("type");
}

// Without a lord no skill counts as learned, so callers need no null check before they ask.
bool isLearned(const std::string& skillId)
{
    GeneralInfo* lord = GeneralManager::getLord();
    return lord && lord->checkHaveStudy(skillId);
}

/** In seconds, 0 or less when it is over or never began. */
double leftUntil(double time)
{
    // A time of 0 means none was set, so it gives 0 and not the present time with a minus sign. An
    // end at 1000 gives 60 when the world time is 940 and -10 when it is 1010, which is why
    // callers test for more than 0.
    return time == 0 ? 0 : time - worldTime();
}

// Null when the skill has no entry. The object belongs to the map's entry, so it is looked up for
// each use and not kept.
const SkillCDInfo* cooldownOf(const std::string& skillId)
{
    const auto& cooldowns = GeneralManager::getInstance()->m_skillCDs;
    const auto found = cooldowns.find(skillId);
    return found == cooldowns.end() ? nullptr : found->second.getObject();
}

double cooldownLeft(const std::string& skillId)
{
    const SkillCDInfo* cooldown = cooldownOf(skillId);
    return cooldown ? leftUntil(cooldown->endTime) : 0;
}

// The table's "cd_time" wins, and the defaults step in only where it is 0. Skill 601000 gives 480
// with a "cd_time" of 0 but 300 with one of 300; a skill in neither place gives 0.
int minutesOfCooldown(const std::string& skillId)
{
    static const std::map<std::string, int> defaults = {{"601000", 480},  {"602700", 480},  {"610700", 720},
                                                        {"622300", 720},  {"612000", 1440}, {"622000", 1440},
                                                        {"622100", 1080}, {"622200", 1080}, {"621900", 240}};
    const int minutes = rowOf(skillId)->getInt("cd_time");
    const auto found = defaults.find(skillId);
    return minutes == 0 && found != defaults.end() ? found->second : minutes;
}

// Used both to build the list and to work out its full width in updateArrows. The two must agree,
// or the right arrow would go by a wrong end.
Size cellSize()
{
    return byScreen(Size{115, 120}, Size{195, 231});
}

/** The icon, gray and behind a lock while the skill is not learned. */
void showIcon(Node* head, Sprite* ground, const std::string& skillId, float scale)
{
    const bool learned = isLearned(skillId);
    // The same node serves one skill after another, so the former icon and lock have to go first.
    head->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(skillId));
    icon->setScale(scale);
    head->addChild(icon);
    CCCommonUtils::setSpriteGray(icon, !learned);
    // Called for learned skills too, so that a background grayed for a locked skill gets its
    // colour back.
    CCCommonUtils::setSpriteGray(ground, !learned);
    if (!learned)
        head->addChild(CCLoadSprite::createSprite("UI_UseSkill_lock.png"));
}
} // namespace

// A skill

UseSkillItemCell* UseSkillItemCell::create(const std::string& skillId)
{
    return createWith<UseSkillItemCell>(&UseSkillItemCell::init, skillId);
}

bool UseSkillItemCell::init(const std::string& skillId)
{
    loadLayout(this, "UseSkillItemCell");
    if (isHD())
        setScale(1.9f);
    // Has to follow loadLayout, since it writes to nodes that the layout binds.
    setData(skillId);
    // The touch is not swallowed, so the list can still be dragged by its cells; ccTouchMoved then
    // tells a drag from a tap.
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

bool UseSkillItemCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_head, m_cdNode, m_pNode, m_clickNode, m_timeTxt, m_ccNode);
}

// May be called again with another id, so everything that depends on the skill is set anew, the
// timer included.
void UseSkillItemCell::setData(const std::string& skillId)
{
    constexpr float scale = 0.7f;
    m_skillId = skillId;
    m_clickNode->setDisplayFrame(
        CCLoadSprite::loadResource(GeneralManager::getInstance()->getBgBySkill(skillId)));
    m_clickNode->setScale(scale);
    showIcon(m_head.operator->(), m_clickNode.operator->(), skillId, scale);

    const double left = cooldownLeft(skillId);
    m_cdNode->setVisible(left > 0);
    m_timeTxt->setString(CC_SECTOA(static_cast<int>(left)));
    // Dropped first in every case, so a cell that passes from a resting skill to a ready one does
    // not go on ticking, and a second call does not add to the first.
    unschedule(&UseSkillItemCell::updateTime);
    if (left > 0)
        schedule(&UseSkillItemCell::updateTime, 1);
    showGlow();
}

// Lights the particles while the skill's "actTime" is still ahead. Their look follows the tree
// that holds the skill: 50001 gives "SkillGlowB_", 50002 gives "SkillGlowG_", and any other tree,
// or none, gives "SkillGlowR_".
void UseSkillItemCell::showGlow()
{
    m_pNode->setVisible(false);
    const SkillCDInfo* cooldown = cooldownOf(m_skillId);
    if (!cooldown || leftUntil(cooldown->actTime) <= 0)
        return;
    std::string tree;
    // The first tree found with the skill is kept, since the name is no longer empty after it.
    if (GeneralInfo* lord = GeneralManager::getLord())
        for (const auto& [treeId, skills] : lord->trees)
            if (tree.empty() && skills.contains(m_skillId))
                tree = treeId;
    const char* prefix = tree == "50001" ? "SkillGlowB_" : tree == "50002" ? "SkillGlowG_" : "SkillGlowR_";
    m_pNode->setVisible(true);
    m_pNode->removeAllChildren();
    addParticles(m_pNode, prefix, 4);
}

// Redraws the countdown and puts out the glow when its time is over. It never lights the glow;
// that takes another setData.
void UseSkillItemCell::updateTime(float /*seconds*/)
{
    const SkillCDInfo* cooldown = cooldownOf(m_skillId);
    const bool hasEnd = cooldown && cooldown->endTime != 0;
    // The cast drops fractions, so with 0.6 seconds left this is 0 and the countdown is already
    // hidden.
    const int left = hasEnd ? static_cast<int>(leftUntil(cooldown->endTime)) : 0;
    m_cdNode->setVisible(left > 0);
    m_timeTxt->setString(CC_SECTOA(left));
    if (!hasEnd || leftUntil(cooldown->actTime) <= 0)
        m_pNode->setVisible(false);
}

bool UseSkillItemCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Both values are reset for every touch, before it is known whether the cell takes it, so an
    // earlier drag cannot suppress a later tap.
    m_touchStartX = touch->getLocation().x;
    m_isMoved = false;
    return isTouchInside(m_clickNode, touch) && isTouchUnclipped(this, touch);
}

// Only the horizontal way counts, as the list scrolls in that direction. A touch that began at x =
// 100 is still a tap at 125 and a drag at 126. The flag stays set when the finger comes back, so
// no click follows.
void UseSkillItemCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 25;
    if (std::abs(touch->getLocation().x - m_touchStartX) > dragDistance)
        m_isMoved = true;
}

void UseSkillItemCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (m_isMoved || !isTouchInside(m_clickNode, touch))
        return;
    // A quick second tap may come while the first bounce still runs; two scale actions would then
    // pull at the same node.
    m_ccNode->stopAllActions();
    m_ccNode->runAction(Sequence::create(ScaleTo::create(0.15f, 1.1f), ScaleTo::create(0.1f, 1)));
    post(skillClick, m_skillId);
}

// The popup

UseSkillPopUpView* UseSkillPopUpView::create()
{
    return createWith<UseSkillPopUpView>(&UseSkillPopUpView::init);
}

bool UseSkillPopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {209, 105, 500});
    loadLayout(this, "UseSkillViewCCB", Director::shared()->getWinSize());
    // Both callbacks read m_skillIds when they are asked, so the list can be made before
    // readTables fills it. The reloadData below is what brings the cells in.
    m_tableView = ListView::in(
        m_listContainer, cellSize(), [this] { return m_skillIds.size(); },
        [this](int i) { return m_tableView->cell<UseSkillItemCell>(m_skillIds[i]); });
    m_tableView->setDirection(ScrollDirection::horizontal);
    m_tableView->onScroll([this] { updateArrows(); });
    m_moveNode->runAction(MoveTo::create(0.7f, byScreen(Point{320, 330}, Point{768, 550})));
    readTables();

    m_useSkillNode->setVisible(false);
    m_useNode->setVisible(false);
    CCCommonUtils::setButtonTitle(m_useBtn, localText("105460"));
    m_skillTitle->setString(localText("118000"));
    m_tableView->reloadData();
    m_tipsTxt->setVisible(true);

    tickOnStage(this, &UseSkillPopUpView::updateCDTime);
    // Cells and popup both leave touches unswallowed, so a tap on a cell reaches the popup as
    // well. It stays open because ccTouchEnded looks at where the tap ended.
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, UseSkillItemCell::skillClick, &UseSkillPopUpView::onPicClick);
    observeOnStage(this, LogInData::renewed, &UseSkillPopUpView::onDataRenewed);
    return true;
}

// Appends to both members without clearing them, so it must run only once for each popup.
void UseSkillPopUpView::readTables()
{
    for (const ValueDict* skill : rowsOf("sk"))
        if (skill->getInt("type") >= firstUsable)
            m_skillIds.push_back(skill->getText("id"));
    // Brings the learned skills to the front in place, with this as the next free slot. If B and D
    // are learned, A B C D becomes B A C D and then B D C A. The learned ones keep the table's
    // order; the others may not.
    size_t learned = 0;
    for (std::string& id : m_skillIds)
        if (isLearned(id))
            std::swap(m_skillIds[learned++], id);
    // The division drops the rest, so groups 1201 and 1207 share family 12. getRunningGroup must
    // divide the same way to find them.
    for (const ValueDict* status : rowsOf("status"))
        m_statusGroups[status->getInt("group") / 100].push_back(status->getInt("id"));
}

bool UseSkillPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_viewBg, m_moveNode, m_skillTitle, m_descTxt, m_tipsTxt, m_skillName,
                 m_head, m_useSkillNode, m_useBtn, m_useTxt, m_useNode, m_clickArea, m_skillItemBg,
                 m_useBgNode, m_sprL, m_sprR);
}

ControlHandler UseSkillPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUseClick", &UseSkillPopUpView::onUseClick);
}

void UseSkillPopUpView::onEnter()
{
    PopupBaseView::onEnter();
    playTimeline("FadeIn");
}

// A tap that ends outside closes the popup. The panel's area counts as inside only while the panel
// is shown, so the same spot closes the popup before a skill is chosen.
void UseSkillPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_viewBg, touch) &&
        !(m_useSkillNode->isVisible() && isTouchInside(m_clickArea, touch)))
        closeSelf();
}

void UseSkillPopUpView::onPicClick(RefObject* object)
{
    if (!object)
        return;
    m_skillId = textIn(object);
    m_skillName->setString(CCCommonUtils::getNameById(m_skillId));
    m_useSkillNode->setVisible(true);
    // showInUse copies this height, so its picture appears where the panel stood.
    m_useSkillNode->setPositionY(byScreen(640, 1135));
    m_useNode->setVisible(false);
    showDescription();
    m_skillItemBg->setDisplayFrame(
        CCLoadSprite::loadResource(GeneralManager::getInstance()->getBgBySkill(m_skillId)));
    showIcon(m_head.operator->(), m_skillItemBg.operator->(), m_skillId, 1);
    // For a skill not learned yet the button leads to the talent tree, so it carries another text.
    CCCommonUtils::setButtonTitle(m_useBtn, localText(isLearned(m_skillId) ? "105460" : "118006"));
    // Called at once, or the tip and the button would show the former skill's state until the next
    // tick.
    updateCDTime(0);
}

void UseSkillPopUpView::updateUseButton(RefObject* /*unused*/)
{
    // A skill not learned keeps the button enabled, because the tap then opens the talent tree. A
    // learned one must have finished its cooldown. While a command is out, m_isUsing holds the
    // button back in both cases.
    m_useBtn->setEnabled(!m_isUsing && (!isLearned(m_skillId) || cooldownLeft(m_skillId) <= 0));
}

/** A skill that was used rests, though its answer was lost. */
void UseSkillPopUpView::onDataRenewed(RefObject* /*unused*/)
{
    m_tableView->reloadInPlace();
    updateUseButton(nullptr);
}

void UseSkillPopUpView::showDescription()
{
    if (std::optional<std::string> text = describeSkill(m_skillId))
        m_descTxt->setString(*text);
    m_descTxt->setColor({96, 49, 0});
}

void UseSkillPopUpView::updateCDTime(float /*seconds*/)
{
    // The ticks begin with the popup, before any skill is tapped.
    if (m_skillId.empty())
        return;
    updateUseButton(nullptr);
    if (!isLearned(m_skillId))
    {
        m_tipsTxt->setString(localText("118005"));
        return;
    }
    const double left = cooldownLeft(m_skillId);
    // Shows the time left while the skill rests, and otherwise the full cooldown it would cost,
    // turned from minutes to seconds: 480 minutes become 28800.
    const int shown = left > 0 ? static_cast<int>(left) : minutesOfCooldown(m_skillId) * 60;
    m_tipsTxt->setString(localText("105459", {CC_SECTOA(shown)}));
}

void UseSkillPopUpView::updateArrows()
{
    // The offset is 0 at the start and falls as the list moves on. With a container 600 wide and
    // ten cells of 115, the end is at 600 - 1150 = -550: at -200 both arrows show, at -550 only
    // the left one.
    const float x = m_tableView->getContentOffset().x;
    const float end =
        m_listContainer->getContentSize().width - static_cast<float>(m_skillIds.size()) * cellSize().width;
    m_sprL->setVisible(x < 0);
    m_sprR->setVisible(x >= 0 || x > end);
}

// Using

void UseSkillPopUpView::onUseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!GeneralManager::getLord())
        return;
    if (!isLearned(m_skillId))
        return openTalentTree();
    // Stopped before a command is sent, so a full store of stamina does not cost the player a use.
    if (m_skillId == staminaSkill &&
        WorldController::getInstance()->currentStamina >= GlobalData::shared()->worldConfig.staminaMax)
    {
        hint("103746");
        return;
    }
    // What "para1" means depends on the type; where it names no state, nothing can be replaced.
    const ValueDict* status = rowOf(rowOf(m_skillId)->getText("para1"));
    const int group = status->getInt("group");
    // A running state matters only if this skill's state has a group and does not overlap. For a
    // group of 1203, nothing running in family 12 sends the command at once, a running 1205
    // refuses it with a message, and a running 1203 or 1201 asks the player first.
    const int running = group > 0 && status->getInt("overlap") == 0 ? getRunningGroup(group) : 0;
    if (running < 1)
        sendUseSkillCommand();
    else if (group < running)
        YesNoDialog::showYesDialog(localText("101433"));
    else
        YesNoDialog::show(localText("101454"),
                          VoidCallback::create(this, &UseSkillPopUpView::sendUseSkillCommand));
}

void UseSkillPopUpView::openTalentTree()
{
    // The id is copied and the controller fetched before closeSelf, as closing may release this
    // popup and its members with it. Nothing after that call may touch them. The lord was already
    // checked in onUseClick.
    const std::string skillId = m_skillId;
    GeneralInfo* lord = GeneralManager::getLord();
    auto* popups = PopupViewController::getInstance();
    closeSelf();
    popups->addPopupInView(
        GeneralSkillListPopUpView::create(lord, lord->getAbilityBySkillId(skillId), skillId, ""));
}

// Returns the group of the first state in the same family whose end time is still ahead, so it may
// be higher or lower than the one asked about.
int UseSkillPopUpView::getRunningGroup(int group) const
{
    const auto family = m_statusGroups.find(group / 100);
    if (family == m_statusGroups.end())
        return 0;
    const double now = worldTime();
    const auto& ends = GlobalData::shared()->statusEndTimes;
    for (const int id : family->second)
        if (const auto end = ends.find(id); end != ends.end() && end->second > now)
            return rowOf(id)->getInt("group");
    return 0;
}

void UseSkillPopUpView::sendUseSkillCommand()
{
    // Asked again, because the confirmation dialog may call this well after onUseClick made its
    // own check.
    const GeneralInfo* lord = GeneralManager::getLord();
    if (!lord)
        return;
    m_usedSkillId = m_skillId;
    m_useBtn->setEnabled(false);
    // m_isUsing keeps the ticks of updateCDTime from enabling the button while the answer is
    // awaited. After a failure updateUseButton decides anew from the cooldown.
    request(this, new UseSkillCommand(m_skillId, lord->uuid))
        .sets(m_isUsing)
        .orElse(&UseSkillPopUpView::updateUseButton)
        .then(&UseSkillPopUpView::successCallBack);
}

// Goes by m_usedSkillId throughout, since m_skillId may name another skill by now. Cases that
// break end in closeSelf; the two blessings return early to leave their picture on screen, and so
// does a march that changes the scene.
void UseSkillPopUpView::successCallBack(ValueDict* data)
{
    const int type = typeOf(m_usedSkillId);
    m_tableView->reloadData();
    LOG_INFO("type=%s", rowOf(m_usedSkillId)->getText("type").c_str());
    auto* scenes = SceneController::getInstance();
    GlobalData* global = GlobalData::shared();
    // The scene is changed only while this popup is on top, so a player who has opened something
    // else meanwhile is not pulled away from it.
    const bool isHere = PopupViewController::getInstance()->getCurrentPopupView() == this;
    const auto showInCity = [&](const char* notice)
    {
        if (scenes->currentSceneId == SceneController::sceneCity)
            post(notice);
        else if (isHere)
            scenes->gotoScene(SceneController::sceneCity, false, true);
    };
    std::string hint;
    switch (type)
    {
    case march:
        if (!isHere)
            break;
        scenes->gotoScene(SceneController::sceneWorld, false, true);
        return;
    case blessing:
        showInUse("118002", "skill_use_bg1.png");
        return;
    case sharedBlessing:
        showInUse("118003", "skill_use_bg2.png");
        return;
    case harvest:
    {
        // "para1" is in hours and may be a fraction: 1.5 gives 5400 seconds. It is cast only after
        // the multiplication, which would otherwise lose the half hour.
        const int seconds = static_cast<int>(rowOf(m_usedSkillId)->getDouble("para1") * 60 * 60);
        FunBuildController::getInstance()->addOutPut(seconds);
        global->harvestEffectName = std::to_string(seconds) + "|2350|700"; // the city shows it
        showInCity("msg_change_scence_and_show_harvest");
        hint = localText("118001");
        break;
    }
    case traps:
    {
        const ValueDict* made = data->getDict("trap");
        const int workshop =
            FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::trapWorkshop);
        // Without a workshop the new traps are added to the stock right here. With one, this step
        // is left to the effect, so doing both would count them twice.
        if (made && workshop <= 0) // where they would fly in, and be added
        {
            const auto trap = global->fortMap.find(made->getText("id"));
            if (trap != global->fortMap.end())
                trap->second.free += made->getInt("free");
            break;
        }
        // Id and number travel as one text: 20 traps with the id 5 become "5|20". It is set before
        // the notice goes out, so that it is there when the effect starts.
        global->fortSkillEffectName = made ? made->getText("id") + "|" + made->getText("free") : "";
        showInCity("msg_show_fort_skill_effect");
        break;
    }
    case gift:
    case secondGift:
        ToolController::getInstance()->retUseTool(data, "");
        break;
    case stamina:
        if (const ValueDict* effect = data->getDict("itemEffectObj"); effect && effect->has("stamina"))
            WorldController::getInstance()->resetStaime(effect);
        break;
    default:
        break;
    }
    if (!hint.empty())
        CCCommonUtils::flyHint("", "", hint);
    closeSelf();
}

// Swaps the panel for a picture and a text, and keeps the popup open. onPicClick swaps them back
// when another skill is tapped.
void UseSkillPopUpView::showInUse(const std::string& textId, const std::string& picture)
{
    m_useNode->setVisible(true);
    m_useNode->setPositionY(m_useSkillNode->getPositionY());
    m_useSkillNode->setVisible(false);
    m_useTxt->setString(localText(textId));
    m_useBgNode->removeAllChildren();
    m_useBgNode->addChild(CCLoadSprite::createSprite(picture));
    m_tableView->reloadData();
}
