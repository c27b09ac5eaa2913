/*
 * Builds the blocks that scout mails are put together from, most of them by loading a layout and
 * filling its nodes. How a tap arrives differs: the target's head is told of it from outside
 * through cellTouch, the scout's portrait registers for touches itself, and the science or ability
 * tile has a button. The ally's block has no layout; it is built by hand below its origin and
 * keeps count of its depth, so that the page can ask for it with getH and place what follows.
 */
#include "view/popup/mail/DetectCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/NameAndPortrait.h"
#include "view/popup/lord/PlayerInfoBtnPopUpView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/mail/DetectArmyCell.h"
#include "view/popup/mail/MailBattleDetailView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
Sprite* narrowedTo(Sprite* sprite, float width)
{
    // Shrinks but does not enlarge: for a width of 94, a sprite 188 wide gets the scale 0.5, and
    // one 60 wide gets 94 / 94 = 1. The divisor is at least `width`, so a sprite without width
    // causes no division by zero.
    sprite->setScale(width / std::max(width, sprite->getContentSize().width));
    return sprite;
}

std::string kindText(int pointType)
{
    // A kind that is not in this table gets an empty title.
    constexpr std::pair<int, const char*> kinds[] = {{10, "105708"},
                                                     {12, "105709"},
                                                     {DetectPlayerInfoCell::fortress, "115356"},
                                                     {DetectPlayerInfoCell::banner, "115539"}};
    for (const auto& [type, textId] : kinds)
        if (type == pointType)
            return localText(textId);
    return "";
}
} // namespace

// The target

DetectPlayerInfoCell* DetectPlayerInfoCell::create(ValueDict* target, int pointType, MailInfo* mail)
{
    return createWith<DetectPlayerInfoCell>(&DetectPlayerInfoCell::init, target, pointType, mail);
}

bool DetectPlayerInfoCell::init(ValueDict* target, int pointType, MailInfo* mail)
{
    m_target = target;
    m_mail = mail;
    useSheets(this, {504});
    loadLayout(this, "DetectPlayerCell");
    m_failNode->setVisible(!target);
    m_palyInfoNode->setVisible(target);
    // Past this point the target is read without further checks. m_target stays null in this case,
    // and cellTouch tests for that.
    if (!target)
    {
        m_failText->setString(localText("114005"));
        return true;
    }

    if (target->getInt("noDef") == 1)
        showUnmanned(pointType);
    else
        showPlayer();
    if (target->has("pointId"))
    {
        // The same conversion as in cellTouch, so a tap leads to the tile whose coordinates are
        // shown.
        const Point tile = reportTile(mail, target->getInt("pointId"));
        m_playPoint->setString(CCCommonUtils::format("X:%.0f  Y:%.0f", tile.x, tile.y));
    }
    m_playerTitle->setString(kindText(pointType));
    m_towerTipTitle->setString(localText("105587"));
    return true;
}

bool DetectPlayerInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_playLv, m_playName, m_playPoint, m_playHeadNode, m_palyInfoNode, m_posBG, m_failNode,
                 m_failText, m_playerTitle, m_towerTipTitle);
}

void DetectPlayerInfoCell::showUnmanned(int pointType)
{
    // The level itself is not read here; it is enough that the report has one.
    if (m_target->has("level") && (pointType == fortress || pointType == banner))
    {
        const char* picture = pointType == fortress ? "territory_building_lv0.png" : "territory_tower0.png";
        m_playHeadNode->addChild(narrowedTo(CCLoadSprite::createSprite(picture), 94));
    }
    std::string name = m_target->getText("name");
    // A name in the report wins. Otherwise a fortress gets a text with its count, taken as 1 if
    // the report has none, and a banner a fixed text. Other kinds stay without a name.
    if (name.empty() && m_mail->pointType == fortress)
        name = localText("115312", {std::to_string(m_target->getInt("count", 1))});
    else if (name.empty() && m_mail->pointType == banner)
        name = localText("115534");
    m_playName->setString(plainLine(nameWithAlliance(m_target->getText("abbr"), name)));
}

void DetectPlayerInfoCell::showPlayer()
{
    m_playHeadNode->addChild(narrowedTo(createPortrait(m_target->getText("pic")), 94));
    addCustomPortrait(m_playHeadNode, m_target->getText("uid"), m_target->getInt("picVer"), 90);
    m_playName->setString(plainLine(nameWithAlliance(m_target->getText("abbr"), m_target->getText("name"))));
    if (m_target->has("lv"))
        m_playLv->setString("Lv." + std::to_string(m_target->getInt("lv")));
}

void DetectPlayerInfoCell::cellTouch(Touch* touch)
{
    // Just the area of m_posBG reacts, not the whole cell.
    if (!m_target || !isTouchInside(m_posBG, touch))
        return;
    const int pointId = m_target->getInt("pointId");
    goToReportTile(pointId, reportTile(m_mail, pointId));
}

// The scout

DetectedByPlayerCell* DetectedByPlayerCell::create(MailInfo* mail)
{
    return createWith<DetectedByPlayerCell>(&DetectedByPlayerCell::init, mail);
}

bool DetectedByPlayerCell::init(MailInfo* mail)
{
    m_mail = mail;
    loadLayout(this, "DetectedByPlayerCell");
    m_playHeadNode->addChild(narrowedTo(createPortrait(mail->pic), 80));
    addCustomPortrait(m_playHeadNode, mail->fromUid, mail->picVer, 70);
    m_tipText->setString(plainLine(mail->contents, 200));
    m_tipText->setColor(reportTextColor);
    // Not swallowed, so others that listen still get a touch that began on the portrait.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool DetectedByPlayerCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_playHeadNode, m_tipText, m_headBG);
}

bool DetectedByPlayerCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The unclipped test keeps a portrait that is scrolled out of view from reacting. The uid and
    // the sender's name are demanded here because ccTouchEnded hands both to the menu.
    return isTouchInside(m_headBG, touch) && isTouchUnclipped(this, touch) && !m_mail->fromUid.empty() &&
           !m_mail->senderName.empty();
}

void DetectedByPlayerCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved more than 20 along either axis was dragging; exactly 20 still counts as
    // a tap. The portrait is tested again, as the finger may have left it meanwhile.
    if (movedX(touch) > 20 || movedY(touch) > 20 || !isTouchInside(m_headBG, touch))
        return;
    PopupViewController* popups = PopupViewController::getInstance();
    // A mail that has the player himself as its sender opens his own view instead of the menu for
    // other players.
    if (m_mail->fromUid == player().uid)
    {
        popups->addPopupInView(RoleInfoView::create(&player(), 1, "", "", ""));
    }
    else if (auto* menu = PlayerInfoBtnPopUpView::create(""))
    {
        menu->InitCommonBtns(m_mail->senderName, m_mail->fromUid, true);
        popups->addPopupView(menu);
    }
}

// A science or an ability

MailItemCell* MailItemCell::create(const std::string& name, const std::string& icon,
                                   const std::string& itemId)
{
    return createWith<MailItemCell>(&MailItemCell::init, name, icon, itemId);
}

bool MailItemCell::init(const std::string& name, const std::string& icon, const std::string& itemId)
{
    m_itemId = itemId;
    useSheets(this, {5});
    loadLayout(this, "MailItemRender");
    m_nameTxt->setString(name);
    m_icon->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(icon), 85));
    // Without an id the tile is for show, and its button does not call clickAbilityHandle.
    if (itemId.empty())
        m_btn->setTouchEnabled(false);
    return true;
}

bool MailItemCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameTxt, m_btn, m_icon);
}

ControlHandler MailItemCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("clickAbilityHandle", &MailItemCell::clickAbilityHandle);
}

void MailItemCell::clickAbilityHandle(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController* popups = PopupViewController::getInstance();
    // The tap closes the battle details if they are the current panel. With another panel on top
    // the cast gives null and nothing happens.
    auto* details = dynamic_cast<MailBattleDetailView*>(popups->getCurrentPopupView());
    if (details && !m_itemId.empty())
        popups->removePopupView(details);
}

// A talent

DetectSiceneInfoCell* DetectSiceneInfoCell::create(ValueDict* talent)
{
    return createWith<DetectSiceneInfoCell>(&DetectSiceneInfoCell::init, talent);
}

bool DetectSiceneInfoCell::init(ValueDict* talent)
{
    loadLayout(this, "DetectSiceneInfoCellCCB");
    const std::string id = talent->getText("id");
    m_nameText->setString(CCCommonUtils::getNameById(id) + " LV " + std::to_string(talent->getInt("level")));
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(id));
    // Unlike narrowedTo, this also enlarges: an icon 34 wide gets the scale 2. The 1.0f keeps a
    // width of 0 from becoming the divisor.
    icon->setScale(68 / std::max(1.0f, icon->getContentSize().width));
    m_iconContainer->addChild(icon);
    return true;
}

bool DetectSiceneInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameText, m_iconContainer);
}

// An ally

AllianceHelpCell* AllianceHelpCell::create(ValueDict* ally, ValueArray* troops)
{
    return createWith<AllianceHelpCell>(&AllianceHelpCell::init, ally, troops);
}

bool AllianceHelpCell::init(ValueDict* ally, ValueArray* troops)
{
    const auto scale = byScreen(1.f, 2.f);
    Sprite* frame = CCLoadSprite::createSprite("icon_kuang.png");
    // Already scaled, so what is derived from it needs no further factor, while bare distances
    // such as 20 and 290 do.
    const Size size = frame->getContentSize() * scale;
    const float middle = -size.height / 2;
    const float left = 20 * scale;
    frame->setScale(scale);
    // Held by its top left corner at y 0, the frame hangs below the origin. If it is 100 high, the
    // middle lies at -50.
    frame->setAnchorPoint({0, 1});
    frame->setPosition(left, 0);
    addChild(frame);

    Sprite* head = createPortrait(ally->getText("pic"));
    // The head is fitted into 10 less than the frame's width, which leaves 5 on either side.
    head->setPosition(left + size.width / 2, middle);
    addChild(CCCommonUtils::setSpriteMaxSize(head, static_cast<int>(size.width - 10)));

    CCLabelQJTTF* name = CCLabelQJTTF::create(
        plainLine(nameWithAlliance(ally->getText("abbr"), ally->getText("name"))), 24 * scale);
    // The level starts 300 to the right of the name's start, so a room of 290 keeps a gap of 10,
    // all times the scale.
    name->setRoom(290 * scale); // as far as the level
    name->setColor({47, 22, 0});
    name->setAnchorPoint({0, 0.5f});
    name->setPosition(left + size.width + 10 * scale, middle);
    addChild(name);
    addReportLabel(this, "Lv." + ally->getText("level"), byScreen(24, 48), {0, 0.5f},
                   {name->getPositionX() + 300 * scale, middle})
        ->setColor({143, 113, 73});

    // From here on m_height is the depth reached so far, and addTroops carries it on.
    m_height = static_cast<int>(size.height + 5);
    if (troops)
        addTroops(troops);
    return true;
}

void AllianceHelpCell::addTroops(const ValueArray* troops)
{
    NineSprite* line = CCLoadSprite::createScale9Sprite("Mail_line_02.png");
    line->setPreferredSize(Size(byScreen(560, 1344), 2));
    line->setAnchorPoint({0, 0.5f});
    line->setPosition(10, -m_height);
    addChild(line);
    m_height += 25;
    for (const ValueDict* troop : recordsOf(troops))
    {
        // The depth grows before the row is placed, because a row extends upwards from its
        // position. On a telephone, with a depth of 105 at the start, the line and its space bring
        // it to 130, two rows stand at -240 and -350, and the block ends at 355.
        m_height += byScreen(110, 264);
        Node* row = DetectArmyCell::create(troop->getText("armyId"), troop->getInt("count"),
                                           troop->getBool("about"), false);
        row->setPosition(0, -m_height);
        addChild(row);
    }
    m_height += 5;
}
