/*
 * Shows one kind of building as a header that a tap opens or closes, with the pairs of buildings
 * below it. setData resets the row and empties its list, after which bind adds the pairs one at a
 * time and raises the header for each, so setData must come first. A tap does not build the list
 * here: it records the open kind in GlobalData and posts a notice, and AllianceTerritoryView then
 * reloads its rows.
 */
#include "view/popup/alliance/AllianceTerritoryInfoCell.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceTerritoryCell.h"
#include "view/shapes/OnStage.h"

namespace
{
struct KindTexts
{
    const char* title;
    const char* tipWhenFlagged;
    const char* tip;
};
// In the order of AllianceTerritoryView's Kind, which setData uses as an index without a check; a
// new kind needs an entry here.
constexpr KindTexts texts[] = {{"115392", "115304", "115303"},
                               {"115373", "115374", "115394"},
                               {"115406", "115404", "115405"},
                               {"115364", "115444", "115445"},
                               {"115534", "115524", "115523"}};
constexpr float openAngle = 90;
} // namespace

AllianceTerritoryInfoCell* AllianceTerritoryInfoCell::create(int kind, bool isOpen, bool tipFlag)
{
    return createWith<AllianceTerritoryInfoCell>(&AllianceTerritoryInfoCell::init, kind, isOpen, tipFlag);
}

bool AllianceTerritoryInfoCell::init(int kind, bool isOpen, bool tipFlag)
{
    CCBLoadFile("AllianceTerritoryInfoCell", this, this);
    touchesOnStage(this, 1, Swallow::no);
    setData(kind, isOpen, tipFlag);
    return true;
}

bool AllianceTerritoryInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_myTouchNode, m_titleLabel, m_listNode, m_jiantouSpr, m_mainNode, m_tipLabel, m_tipNode,
                 m_tipBg);
}

void AllianceTerritoryInfoCell::setData(int kind, bool isOpen, bool tipFlag)
{
    m_kindIndex = kind;
    m_isOpen = isOpen;
    const KindTexts& text = texts[kind];
    m_titleLabel->setString(localText(text.title, {""}));
    m_tipLabel->setString(localText(tipFlag ? text.tipWhenFlagged : text.tip,
                                    {CC_ITOA(WorldController::getInstance()->bannerPrice)}));
    m_tipNode->setVisible(isOpen);
    m_jiantouSpr->setRotation(isOpen ? openAngle : 0);
    // bind takes the number of children as the position of the next pair, so pairs left from
    // before would push the new ones down.
    m_listNode->removeAllChildren();
    setHeight(0);
}

/** The header stands on top of the row, which grows upwards. */
void AllianceTerritoryInfoCell::setHeight(int pairs)
{
    // With three pairs the header stands at 1420 or at 2690, depending on the screen. The row
    // sizes in AllianceTerritoryView::getRowSize grow by the same 420 or 800 for each pair and
    // must change along with these.
    if (m_isOpen)
        m_mainNode->setPositionY(static_cast<float>(byScreen(pairs * 420 + 160, pairs * 800 + 290)));
    else
        m_mainNode->setPositionY(byScreen(90, 150));
}

void AllianceTerritoryInfoCell::bind(unsigned tileIndex, AllianceTerritoryInfo* first,
                                     AllianceTerritoryInfo* second)
{
    const int before = m_listNode->getChildrenCount();
    AllianceTerritoryCell* pair = AllianceTerritoryCell::create(tileIndex, first, second);
    // The third pair finds two before it and is put at -840 or -1600.
    pair->setPosition(byScreen(0, 86), static_cast<float>(before * byScreen(-420, -800)));
    m_listNode->addChild(pair);
    setHeight(before + 1);
}

bool AllianceTerritoryInfoCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_myTouchNode, touch) && isTouchUnclipped(this, touch);
}

/** Only one kind is open at a time. */
void AllianceTerritoryInfoCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTap(touch, 10))
        return;
    m_isOpen = !m_isOpen;
    m_jiantouSpr->runAction(RotateTo::create(0.2f, m_isOpen ? openAngle : 0));
    const int open = m_isOpen ? m_kindIndex : -1;
    // Stored before the notice goes out, because the view answers it by reading this value to
    // decide which row is open.
    GlobalData::shared()->selectedTerritoryCell = open;
    post(tapped, open);
}
