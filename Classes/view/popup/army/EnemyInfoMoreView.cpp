/*
 * Lists what is known of one march in a scroll view, filled from the bottom up. m_nextY is the
 * cursor: addRow puts a row there and raises it by the row's step, so the calls stand in the
 * reverse of the reading order. On the screen the title comes first, then the facts about the
 * march, then its troops, sciences and abilities. When all rows are in, the cursor is the height
 * of the content.
 */
#include "view/popup/army/EnemyInfoMoreView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/EnemyInfoController.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/WorldTypes.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

namespace
{
// The distance from one line of text to the next, and also the height kept for the row of ability
// icons.
constexpr int textStep = 70;

// The label is centred on the row's y and starts at x, counted from the row's origin.
void addLabel(Node* row, const std::string& text, float x)
{
    CCLabelQJ* label = CCLabelQJ::create(text, 24);
    label->setAnchorPoint({0, 0.5f});
    label->setPosition(x, 0);
    label->setColor({255, 255, 255});
    row->addChild(label);
}

// A type that is not listed gives an empty name; the line about the kind of march is still added
// then.
std::string nameOfKind(int type)
{
    switch (static_cast<MarchMethodType>(type))
    {
    case MarchMethodType::ordinary:
        return localText("108607");
    case MarchMethodType::scout:
        return localText("108605");
    case MarchMethodType::trade:
        return localText("108606");
    case MarchMethodType::rally:
        return localText("108608");
    case MarchMethodType::joinRally:
        return localText("108609");
    default:
        return "";
    }
}
} // namespace

// The rows

EnemyMsgCell* EnemyMsgCell::create(const std::string& text)
{
    return createWith<EnemyMsgCell>(&EnemyMsgCell::init, text);
}

bool EnemyMsgCell::init(const std::string& text)
{
    Sprite* bullet = CCLoadSprite::createSprite("chuzheng_reward.png");
    bullet->setAnchorPoint({0, 0.5f});
    addChild(bullet);
    addLabel(this, text, 30);
    return true;
}

ItemMsgCell* ItemMsgCell::create(const std::string& icon, const std::string& caption)
{
    return createWith<ItemMsgCell>(&ItemMsgCell::init, icon, caption);
}

bool ItemMsgCell::init(const std::string& icon, const std::string& caption)
{
    loadLayout(this, "ItemMsgCell");
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(icon), 60));
    m_msgLabel->setString(caption);
    return true;
}

bool ItemMsgCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_picNode, m_msgLabel);
}

ItemMsgCell2* ItemMsgCell2::create(const std::string& name, const std::string& value)
{
    return createWith<ItemMsgCell2>(&ItemMsgCell2::init, name, value);
}

bool ItemMsgCell2::init(const std::string& name, const std::string& value)
{
    NineSprite* bar = CCLoadSprite::createScale9Sprite("cd_bar_bg.png");
    bar->setAnchorPoint({0, 0.5f});
    // Only the height is changed. With the step of 45 in addCount, bars of 40 leave a gap of 5
    // between them.
    bar->setPreferredSize({bar->getContentSize().width, 40});
    addChild(bar);
    addLabel(this, name, 30);
    // The fixed x makes the values of successive bars start in one column, however long the names
    // are.
    addLabel(this, value, 330);
    return true;
}

ResUpTitleCell* ResUpTitleCell::create(const std::string& text)
{
    return createWith<ResUpTitleCell>(&ResUpTitleCell::init, text);
}

bool ResUpTitleCell::init(const std::string& text)
{
    CCBLoadFile("ResUpTitleCell", this, this);
    m_titleLabel->setString(text);
    return true;
}

bool ResUpTitleCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_titleLabel);
}

// The view

EnemyInfoMoreView* EnemyInfoMoreView::create(int enemyIndex, int /*buildKey*/)
{
    return createWith<EnemyInfoMoreView>(&EnemyInfoMoreView::init, enemyIndex);
}

bool EnemyInfoMoreView::init(int enemyIndex)
{
    PopupBaseView::init();
    m_enemyIndex = enemyIndex;
    useSheets(this, {105});
    loadLayout(this, "EnemyInfoMoreView");
    // The scroll view is made from the list node, so the list has to be stretched first, and the
    // rows can only be added once the scroll view exists.
    growDownward(m_infoList, stretchBG(m_buildBG));
    m_scrollView = scrollIn(m_infoList);
    updateInfo();
    return true;
}

bool EnemyInfoMoreView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_buildBG);
}

/** From the bottom up: each heading comes after its rows. */
void EnemyInfoMoreView::updateInfo()
{
    EnemyInfoController* enemies = EnemyInfoController::getInstance();
    // This can drop marches that have arrived, so it has to run before the index is compared with
    // the size and used.
    enemies->checkEnemyData();
    // The cast turns a negative index into a huge number, so one comparison rejects both ends. The
    // view then stays open without rows.
    if (static_cast<size_t>(m_enemyIndex) >= enemies->m_enemyInfos.size())
        return;
    // A reference into the controller's list: the list must not be changed while the rows are
    // being built.
    const EnemyInfo& enemy = enemies->m_enemyInfos[m_enemyIndex];
    m_nextY = 40;
    addStrengths(enemy);
    addMarch(enemy);
    addRow(ResUpTitleCell::create(localText("108592", {enemy.name})), 0, 40);
    // Without abilities, sciences and soldiers the height is 40 at the bottom, 70 for the icon
    // row, nine lines of 70 and 40 for the title: 780.
    showFromTop(m_scrollView, static_cast<float>(m_nextY));
}

void EnemyInfoMoreView::addStrengths(const EnemyInfo& enemy)
{
    int indent = 0;
    // The step of 0 keeps all icons on one line while the indent grows by 80. With the margin of
    // 10 from addRow they stand at x 90, 170, 250 and so on.
    for (const int id : enemy.ability)
        addRow(ItemMsgCell::create(CCCommonUtils::getIcon(std::to_string(id)), ""), indent += 80, 0);
    // The icons did not move the cursor, so their line is passed here, once for all of them. It
    // stays as a blank line when there are no abilities.
    m_nextY += textStep;
    // The placeholder is filled with nothing, because the text serves as a heading for the icons
    // beneath it. The sciences get theirs in the same way after the loop.
    addText(localText("108603", {""}));
    for (const auto& [id, level] : enemy.science)
        addCount(id, level);
    addText(localText("108604", {""}));
    addText(localText("108602", {CC_ITOA(enemy.power)}));
    for (const auto& [id, count] : enemy.soldiers)
        addCount(id, count);
    // The total is added after the soldiers and so becomes the line above them.
    addText(localText("108600", {CC_CMDITOA(enemy.totalTroops)}));
}

void EnemyInfoMoreView::addMarch(const EnemyInfo& enemy)
{
    addText(localText("102272", {std::to_string(enemy.level)}));
    addText(localText("108599", {CCCommonUtils::timeStampToDate(enemy.arrivalSeconds)}));
    addText(localText("108598", {nameOfKind(enemy.type)}));
    addText(localText("108597", {enemy.xyText}));
    // Both placeholders are left empty and the name is put behind the whole text.
    addText(localText("108595", {"", ""}) + enemy.name);
}

void EnemyInfoMoreView::addRow(Node* row, int indent, int step)
{
    row->setPosition(static_cast<float>(10 + indent), static_cast<float>(m_nextY));
    m_scrollView->addChild(row);
    m_nextY += step;
}

void EnemyInfoMoreView::addText(const std::string& text)
{
    addRow(EnemyMsgCell::create(text), 0, textStep);
}

// Serves for levels of sciences as well as for numbers of soldiers; both ids are looked up in the
// same way.
void EnemyInfoMoreView::addCount(int id, int count)
{
    addRow(ItemMsgCell2::create(CCCommonUtils::getNameById(std::to_string(id)), std::to_string(count)), 108,
           45);
}
