/*
 * Shows one prayer and sends it when tapped. The amounts, the prices and the right to pray live in
 * the SacrificeInfo of GlobalData, which all cells share, so its isReady flag blocks every cell
 * while one prayer is under way. A tap goes from ccTouchBegan to ccTouchEnded, from there either
 * straight to buyPray or through a question about the gold. buyPray lowers the flag and sends the
 * request; freeWell raises it again if that fails.
 */
#include "view/popup/city/SacrificeOneCell.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/SacrificeCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
// What sets one kind apart. The pointers to members name a field rather than hold its value, so an
// amount is read from the shared info at the moment it is needed.
struct Prayer
{
    int SacrificeInfo::*yield;
    const char* unit;
    int SacrificeInfo::*gold;
    const char* picture;
    const char* name;
};
// The index is the kind, so the order of the entries must not change. The numbers in the picture
// names follow another order.
constexpr Prayer prayers[] = {
    {&SacrificeInfo::woodYield, "102209", &SacrificeInfo::woodGold, "sacrifice_shenling_01.png", "6000003"},
    {&SacrificeInfo::stoneYield, "102208", &SacrificeInfo::stoneGold, "sacrifice_shenling_04.png", "6000006"},
    {&SacrificeInfo::ironYield, "102210", &SacrificeInfo::ironGold, "sacrifice_shenling_03.png", "6000005"},
    {&SacrificeInfo::foodYield, "102211", &SacrificeInfo::foodGold, "sacrifice_shenling_02.png", "6000004"},
    {&SacrificeInfo::silverYield, "102212", &SacrificeInfo::silverGold, "sacrifice_shenling_05.png",
     "6000007"},
};

// Returns a reference, so that writing isReady through it reaches the other cells too.
SacrificeInfo& well()
{
    return GlobalData::shared()->sacrificeInfo;
}
} // namespace

SacrificeOneCell* SacrificeOneCell::create(int kind)
{
    // The class also has the init methods of TableViewCell, so the cast picks the one that takes a
    // kind.
    return createWith<SacrificeOneCell>(static_cast<bool (SacrificeOneCell::*)(int)>(&SacrificeOneCell::init),
                                        kind);
}

bool SacrificeOneCell::init(int kind)
{
    loadLayout(this, "SacrificeCell", byScreen(Size(294, 245), Size(690, 450)));
    setData(kind);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool SacrificeOneCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_graySpr, m_hintBG, m_picNode, m_openNode, m_totalNode, m_closeDesText, m_clickText,
                 m_costNumText, m_getNumText, m_goldSpr, m_name);
}

// May be called again for another kind: the old picture is removed first. A kind outside the table
// keeps the layout's texts and gets no picture.
void SacrificeOneCell::setData(int kind)
{
    m_kind = kind;
    m_clickText->setString(localText("102323"));
    m_picNode->removeAllChildren();
    if (kind >= 0 && kind < static_cast<int>(std::size(prayers)))
    {
        const Prayer& prayer = prayers[kind];
        m_getNumText->setString(CC_CMDITOA(well().*prayer.yield) + localText(prayer.unit));
        m_name->setString(localText(prayer.name));
        m_costNumText->setString(localText("102326") + CC_CMDITOA(well().*prayer.gold));
        Sprite* picture = CCLoadSprite::createSprite(prayer.picture);
        if (isHD())
            picture->setScale(2);
        m_picNode->addChild(picture);
    }
    // Stone and iron alone depend on the castle's level. For the other kinds m_openNode stays as
    // it was.
    if (kind == 1)
        showLock(FunBuildController::getInstance()->m_stoneOpenLv);
    else if (kind == 2)
        showLock(FunBuildController::getInstance()->m_ironOpenLv);
    m_costNumText->setVisible(!well().canFreePray());
    m_goldSpr->setVisible(!well().canFreePray());
    // Must come after showLock, which sets the visibility read here. A locked resource is grey
    // even when a prayer would be possible.
    m_graySpr->setVisible(!well().canPray() || !m_openNode->isVisible());
}

// Locked below the level, open from it on: with an openLevel of 6, level 5 is locked and level 6
// is open.
void SacrificeOneCell::showLock(int openLevel)
{
    const bool isLocked = FunBuildController::getInstance()->getMainCityLv() < openLevel;
    m_openNode->setVisible(!isLocked);
    m_closeDesText->setVisible(isLocked);
    if (isLocked)
        m_closeDesText->setString(localText("102299", {std::to_string(openLevel)}));
}

// A prayer

bool SacrificeOneCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    FlyHint::dismiss(); // the notice of the last prayer makes way for the next one
    // A refused touch gets no ccTouchEnded, so all reasons against a prayer are tested here: none
    // possible, one still under way, a locked resource, or a touch beside the cell.
    if (!well().canPray() || !well().isReady || !m_openNode->isVisible() || !isTouchInside(m_hintBG, touch))
        return false;
    m_totalNode->stopAllActions();
    m_totalNode->setScale(1.2f);
    return true;
}

// Takes back the enlargement from ccTouchBegan, as ccTouchEnded does not follow a cancelled touch.
void SacrificeOneCell::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_totalNode->setScale(1);
}

void SacrificeOneCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    m_totalNode->setScale(1);
    m_totalNode->stopAllActions();
    // A finger that moved by more than 10 was scrolling the list; exactly 10 still counts as a
    // tap. canPray is asked again because it may have changed since the touch began.
    if (movedY(touch) > 10 || !well().canPray())
        return;
    // Only the first prayer that costs gold is asked for.
    if (well().canFreePray() || well().getLeftFreeCount() != 0)
        return buyPray(getPrice());
    // The dialog calls the functions below after this method has returned, so they hold the cell
    // through this handle instead of a bare pointer.
    const CCSafeObject<SacrificeOneCell> cell = this;
    if (YesNoDialog* question =
            YesNoDialog::showButtonAndGold(localText("102329"), nullptr, localText("102148"), getPrice(), ""))
        question->about([] { return well().canPray(); })
            ->costs([cell] { return cell->getPrice(); }, [cell](int gold) { cell->buyPray(gold); });
}

// Asked anew for each use, since a free prayer may come or go in between. For a price in gold
// m_kind must be a valid index of the table.
int SacrificeOneCell::getPrice() const
{
    return well().canFreePray() ? 0 : well().*prayers[m_kind].gold;
}

void SacrificeOneCell::buyPray(int price)
{
    if (!hasGold(price))
        return;
    // Lowered before the request is sent, so that another tap is refused during the wait. Too
    // little gold returns earlier and leaves the well ready.
    well().isReady = false;
    request(this, new SacrificeBuyCommand(m_kind, price, well().*prayers[m_kind].yield))
        .waitOn(m_hintBG)
        .orElse(&SacrificeOneCell::freeWell)
        .send();
}

/** The prayer was not heard: another one may follow. */
void SacrificeOneCell::freeWell(RefObject* /*result*/)
{
    well().isReady = true;
}
