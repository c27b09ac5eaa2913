/*
 * Shows one talent skill with its current and next level, and lets the player buy levels with
 * skill points. The layout binds the members first, then everything is drawn from m_skill, whose
 * level is the single source for texts, bars and button. A tap orders one level, while a hold runs
 * a timer that orders one after another and waits while an order is under way. The answer, good or
 * bad, arrives as a notice that redraws the popup and then either sets the button or closes the
 * popup at the highest level. On leaving, a notice goes out if the level has changed since
 * opening.
 */
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/CommandBase.h"
#include "controller/GeneralManager.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GeneralInfo.h"
#include "model/GeneralSkillInfo.h"
#include "view/popup/lord/SkillTexts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr const char* guideStep = "3160903";
constexpr const char* guideName = "FU_MO_BTN_2";

SystemLabel* createPlainLabel(const std::string& text)
{
    return SystemLabel::create(text, "", 24);
}

/** A full bar has a width of 433. */
void fillBar(NineSprite* bar, double value, double total)
{
    // The cap at 1 is needed because setText passes current + add, which at the highest level is
    // beyond the total. With 3 of 10 levels at 250 each, 750 / 2500 gives 0.3 and a width of
    // 129.9. A total of 0 gives an empty bar instead of a division by zero.
    const float share = total > 0 ? std::min(static_cast<float>(value / total), 1.0f) : 0;
    bar->setContentSize({433 * share, 23});
}

bool isOrderUnderWay()
{
    // The hold timer and onDataRenewed both ask this, so that they do not invite a second order
    // while one still awaits its answer.
    return NetController::shared()->checkIsAlreadyInQueue(CheckType::sameKey, "skill.level.up", nullptr);
}
} // namespace

GeneralSkillUpdatePopUpView* GeneralSkillUpdatePopUpView::create(GeneralSkillInfo* skill,
                                                                 GeneralInfo* general)
{
    return createWith<GeneralSkillUpdatePopUpView>(&GeneralSkillUpdatePopUpView::init, skill, general);
}

bool GeneralSkillUpdatePopUpView::init(GeneralSkillInfo* skill, GeneralInfo* general)
{
    PopupBaseView::init();
    m_skill = skill;
    m_generalUid = general->uuid;
    setIsHDPanel(true);
    loadSheets({7, 105});
    // Only sheet 7 is tied to the popup here; 105 is loaded above but not named in this call.
    releaseSheetsWith(this, {7});
    setContentSize(Director::shared()->getWinSize());
    // Loading the layout fills the members through onAssignCCBMemberVariable, so whatever touches
    // a label, button or node must come after it.
    CCBLoadFile("TIPS_wujiang_02.ccbi", this, this);

    m_titleText->setString(CCCommonUtils::getNameById(skill->skillId));
    if (const std::optional<std::string> text = describeSkill(skill->skillId))
        m_descriptionText->setString(*text);
    CCCommonUtils::setButtonTitle(m_updateBtn, localText("102104"));
    // Both labels must exist before refreshView, which sets their text. The level + 1 given here
    // may exceed the highest level, and refreshView corrects that: at 5 of 5 the badge goes from 6
    // to 5.
    m_nextLvLabel = addIcon(m_picContainer, skill->level + 1);
    m_curLvLabel = addIcon(m_picContainer1, skill->level);
    refreshView();
    updateCostItemNum(nullptr);
    // Kept for onExit, which compares it with the level at closing.
    m_openLevel = skill->level;

    closeBeside(this, m_clickArea);
    observeOnStage(this, GeneralManager::saveSkillSuccess, &GeneralSkillUpdatePopUpView::saveSuccess);
    // A failed order takes the same path as a good one: the popup is redrawn from the record, and
    // the button, disabled by the tap, becomes usable again if the points suffice.
    observeOnStage(this, GeneralManager::saveSkillFailed, &GeneralSkillUpdatePopUpView::saveSuccess);
    observeOnStage(this, ToolController::toolChange, &GeneralSkillUpdatePopUpView::updateCostItemNum);
    observeOnStage(this, LogInData::renewed, &GeneralSkillUpdatePopUpView::onDataRenewed);
    return true;
}

/** Gives the label of the level, on a badge in the icon's corner. */
SystemLabel* GeneralSkillUpdatePopUpView::addIcon(Node* holder, int level)
{
    holder->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(m_skill->skillId));
    holder->addChild(icon);
    // Counted from the icon's middle, this lies 20 inside its top right corner: an icon of 100 by
    // 100 gives (30, 30).
    const Point corner = {icon->getContentSize().width / 2 - 20, icon->getContentSize().height / 2 - 20};
    Sprite* badge = CCLoadSprite::createSprite("button.png");
    badge->setPosition(corner);
    holder->addChild(badge);
    SystemLabel* label = createPlainLabel(std::to_string(level));
    label->setPosition(corner);
    holder->addChild(label);
    return label;
}

bool GeneralSkillUpdatePopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_updateBtn, m_titleText, m_descriptionText, m_attAddText, m_hintText, m_picContainer,
                 m_picContainer1, m_curProTxt, m_addTxt, m_clickArea, m_proNode, m_progress, m_nextPro,
                 m_nextNode, m_curRomanNode, m_lockNode, m_lockNode1, m_lockNode2, m_curIconNode,
                 m_nextIconNode, m_itemNum, m_itemDes);
}

ControlHandler GeneralSkillUpdatePopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUpdateClick", &GeneralSkillUpdatePopUpView::onUpdateClick);
}

void GeneralSkillUpdatePopUpView::onExit()
{
    PopupBaseView::onExit();
    // Without a change nobody needs to redraw. Otherwise exactly one notice is posted:
    // skillFinished with the skill's id at the highest level, the general update below it.
    if (m_skill->level == m_openLevel)
        return;
    if (isAtTop())
        post(skillFinished, m_skill->skillId);
    else
        post(GeneralManager::generalSkillUpdate);
}

Node* GeneralSkillUpdatePopUpView::getGuideNode(const std::string& /*name*/)
{
    // The name is ignored; whatever the guide asks for, it gets the button.
    return m_updateBtn;
}

bool GeneralSkillUpdatePopUpView::isAtTop() const
{
    // Compares with "at least", so that a record with a level beyond maxLevel also counts as full.
    return m_skill->level >= m_skill->maxLevel;
}

bool GeneralSkillUpdatePopUpView::canPay() const
{
    return GeneralManager::getInstance()->getCanUseSkillPoint(m_skill->treeId, m_skill->skillId) >=
           m_skill->getUpgradeSkillPointNeed();
}

// What it shows

void GeneralSkillUpdatePopUpView::refreshView()
{
    // setText comes after setBtnState because it has the final word on where the description
    // stands.
    setBtnState();
    setText();
    m_curLvLabel->setString(std::to_string(m_skill->level));
    m_nextLvLabel->setString(std::to_string(std::min(m_skill->level + 1, m_skill->maxLevel)));
    if (!isAtTop())
        return;
    // With no next level left, the pair of icons becomes a single one, and the current icon moves
    // to x 0.
    m_nextIconNode->setVisible(false);
    m_curIconNode->setVisible(true);
    m_curIconNode->setPositionX(0);
}

void GeneralSkillUpdatePopUpView::setBtnState()
{
    m_hintText->setString("");
    // refreshView runs again after every answer, so the old prerequisites must go first or new
    // ones would pile up on them.
    for (Node* holder : partsOf(m_lockNode, m_lockNode1, m_lockNode2))
        holder->removeAllChildren();
    const bool atTop = isAtTop();
    // A full skill is never treated as locked here, so it keeps its progress and lists no
    // prerequisites.
    const bool locked = !atTop && m_skill->isLocked();
    for (Node* node : partsOf(m_updateBtn, m_itemNum, m_itemDes))
        node->setVisible(!atTop && !locked);
    m_proNode->setVisible(!locked);
    if (atTop)
        m_descriptionText->setPositionY(m_hintText->getPositionY());
    else if (locked)
    {
        showPrerequisites();
        m_hintText->setString(localText("118007"));
    }
    else
        m_updateBtn->setEnabled(canPay());
}

void GeneralSkillUpdatePopUpView::showPrerequisites()
{
    // Entries are parted by "|" and each holds a skill and a level parted by ";". So "a;3|b;5"
    // asks for level 3 of a and level 5 of b.
    const std::vector<std::string> entries =
        CCCommonUtils::splitString(CCCommonUtils::getPropById(m_skill->skillId, "condition_skill"), "|");
    // Looked up by id each time instead of being kept, because the record may have been replaced
    // since the popup opened. If he is not found, the loop below adds nothing.
    GeneralInfo* general = GeneralManager::findGeneral(m_generalUid);
    std::vector<Node*> nodes;
    for (const std::string& entry : entries)
    {
        const std::vector<std::string> parts = CCCommonUtils::splitString(entry, ";");
        // An entry without a level, or with a skill that he does not have in this tree, is passed
        // over.
        if (parts.size() < 2 || !general || !general->getSkill(m_skill->treeId, parts[0]))
            continue;
        Node* node = createPrerequisite(parts[0], parts[1]);
        // The shift depends on the number of entries: one gives x 0, two give -150.
        node->setPositionX(150 - 150 * static_cast<float>(entries.size()));
        nodes.push_back(node);
    }
    // A lone prerequisite has its own holder, and two are spread over the other pair. There is no
    // holder for a third.
    if (nodes.size() == 1)
    {
        m_lockNode->addChild(nodes[0]);
        return;
    }
    if (nodes.size() > 1)
    {
        m_lockNode1->addChild(nodes[0]);
        m_lockNode2->addChild(nodes[1]);
    }
}

Node* GeneralSkillUpdatePopUpView::createPrerequisite(const std::string& skillId, const std::string& level)
{
    Node* node = Node::create();
    node->addChild(CCLoadSprite::createSprite("UI_Skill_icon01.png"));
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(skillId));
    CCCommonUtils::setSpriteGray(icon, true);
    node->addChild(icon);
    SystemLabel* name =
        createPlainLabel(CCCommonUtils::getNameById(skillId) + " " + localText("7000070", {level}));
    name->setColor({36, 28, 0});
    name->setAnchorPoint({0.5f, 0.5f});
    name->setPositionY(-100);
    node->addChild(name);
    Sprite* frame = CCLoadSprite::createSprite(getClassFrame(m_skill->skillId));
    CCCommonUtils::setSpriteGray(frame, true);
    frame->setPosition(icon->getContentSize().width / 2 - 20, icon->getContentSize().height / 2 - 36);
    node->addChild(frame);
    return node;
}

void GeneralSkillUpdatePopUpView::setText()
{
    const std::string step = CCCommonUtils::getPropById(m_skill->skillId, "add");
    const double add = realOf(step);
    const double total = m_skill->maxLevel * add;
    const double current = m_skill->level * add;
    // For kind 0 the values are hundredths of a percent: 3 levels of 250 make 750, shown as 7.5%.
    // For other kinds the number is shown without decimals.
    const bool isShare = m_skill->valueKind == 0;
    const auto valueText = [&](double value)
    { return isShare ? CCCommonUtils::format("%.1f%%", value / 100) : CCCommonUtils::format("%.f", value); };
    m_curProTxt->setString(valueText(current));
    // A plain step is shown just as the table writes it, because valueText would round its
    // decimals away: 0.5 stays +0.5.
    m_addTxt->setString("+" + (isShare ? valueText(add) : step));
    fillBar(m_progress.operator->(), current, total);
    fillBar(m_nextPro.operator->(), current + add, total);
    if (isAtTop())
    {
        m_addTxt->setString("");
        // Takes the total, not the current value, so that a level beyond the highest does not show
        // more than the full bonus.
        m_curProTxt->setString(valueText(total));
        m_curProTxt->setPositionX(m_curProTxt->getContentSize().width / 2);
    }
    // A locked skill shows description and hint together, so each gets its own height. Otherwise
    // the hint is empty and the description takes its place.
    if (m_skill->isLocked())
    {
        m_descriptionText->setPositionY(7.1f);
        m_hintText->setPositionY(-37.7f);
    }
    else
        m_descriptionText->setPositionY(m_hintText->getPositionY());
}

void GeneralSkillUpdatePopUpView::updateCostItemNum(RefObject* /*object*/)
{
    const int item = wholeOf(m_skill->costItemId);
    m_itemNum->setString(std::to_string(toolOf(item).getCNT()));
    m_itemDes->setString(localText(CCCommonUtils::getPropById(m_skill->costItemId, "name")) + ":");
    const float nameWidth = m_itemDes->getShownSize().width;
    // Centres name and number as a pair round x 0: widths of 100 and 40 put the name at -70 and
    // the number at 32, which includes a gap of 2.
    m_itemDes->setPositionX(-(nameWidth + m_itemNum->getShownSize().width) / 2);
    m_itemNum->setPositionX(m_itemDes->getPositionX() + nameWidth + 2);
}

// Buying levels

void GeneralSkillUpdatePopUpView::onUpdateClick(RefObject* /*sender*/, unsigned event)
{
    // Each press starts the timer, but it becomes a hold only at the first tick, after 0.8
    // seconds; further ticks follow every 0.3 seconds. A finger lifted before that counts as a
    // tap.
    if (event == ControlEvent::touchDown)
        schedule(&GeneralSkillUpdatePopUpView::UpgradeSkill, 0.3f, UINT_MAX, 0.8f);
    else if (event == ControlEvent::touchUpOutside || event == ControlEvent::touchCancel)
        endHold();
    else if (event == ControlEvent::touchUpInside)
    {
        // Must be read before endHold clears it, or letting go after a hold would buy one more
        // level as if it were a tap.
        const bool wasHeld = m_isLongPress;
        endHold();
        if (!wasHeld)
        {
            if (isAtTop())
                return;
            // Disabled before the order goes out, so that a second tap cannot order again;
            // saveSuccess sets it anew through cdClick. Without enough points it simply stays
            // disabled.
            m_updateBtn->setEnabled(false);
            if (!canPay())
                return;
            GeneralManager::getInstance()->levelUpSkill(m_skill);
        }
    }
    // Runs for the press already, not just for the release; the early returns above skip it.
    clearGuide();
}

void GeneralSkillUpdatePopUpView::endHold()
{
    unschedule(&GeneralSkillUpdatePopUpView::UpgradeSkill);
    // The button is touched only after a real hold. After a tap its state is left to
    // onUpdateClick.
    if (std::exchange(m_isLongPress, false))
        m_updateBtn->setEnabled(canPay());
}

void GeneralSkillUpdatePopUpView::UpgradeSkill(float /*seconds*/)
{
    // Set even if this tick orders nothing, so that the release is not taken for a tap. While an
    // order is under way the tick just returns, and the timer tries again at the next one.
    m_isLongPress = true;
    // The answer to the last order may bring the highest level.
    if (isAtTop() || isOrderUnderWay())
        return;
    if (canPay())
        GeneralManager::getInstance()->levelUpSkill(m_skill);
    else
        endHold(); // a disabled button does not tell when the finger leaves it
}

void GeneralSkillUpdatePopUpView::saveSuccess(RefObject* /*object*/)
{
    // Redraws first, because cdClick may close the popup.
    refreshView();
    cdClick(0);
}

/** They replace the skill's record, and may know of a level whose answer was lost. */
void GeneralSkillUpdatePopUpView::onDataRenewed(RefObject* /*object*/)
{
    // If the new data does not have the skill, the old record is kept, so that m_skill stays
    // usable for the redraw.
    if (GeneralSkillInfo* skill =
            GeneralManager::getInstance()->getGeneralSkillInfo(m_skill->treeId, m_skill->skillId))
        m_skill = skill;
    refreshView();
    updateCostItemNum(nullptr);
    if (isOrderUnderWay())
    {
        endHold(); // a disabled button does not tell when the finger leaves it
        // Must come after refreshView and endHold, as both may enable the button. The answer to
        // the order then sets it through saveSuccess.
        m_updateBtn->setEnabled(false);
    }
    else
        cdClick(0);
}

void GeneralSkillUpdatePopUpView::cdClick(float /*seconds*/)
{
    // Closing leads to onExit, which posts skillFinished if the level was gained while the popup
    // was open.
    if (isAtTop())
        closeSelf();
    else
        m_updateBtn->setEnabled(canPay());
}

void GeneralSkillUpdatePopUpView::clearGuide()
{
    // The guide is told only while it stands at this very step, so presses at other times do not
    // reach it.
    if (GuideController::share()->getCurGuideID() == guideStep)
        tellGuide(guideName);
}
