/*
 * Draws one row of the alliance finder and opens an alliance's page on a tap. Every row carries
 * both the alliance layout and the label of the last row, and the table shows one or the other by
 * their tags, so that any row can be reused for either purpose. updateAllianceInfo fills the row
 * and remembers the alliance, which onEnter, the touch methods and onViewClick then use.
 * Highlighting only recolours the parts.
 */
#include "view/popup/alliance/JoinAlliaceCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfo.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr Color3B pressedColor = {128, 128, 128};
constexpr Color3B white = {255, 255, 255};
} // namespace

JoinAlliaceCell* JoinAlliaceCell::create(AllianceInfo* alliance, Node* area)
{
    return createWith<JoinAlliaceCell>(&JoinAlliaceCell::init, alliance, area);
}

bool JoinAlliaceCell::init(AllianceInfo* alliance, Node* area)
{
    Node* layout = CCBLoadFile("JoinAllianceCell", this, this);
    if (!layout)
        return false;
    // tint and the table find the layout by this tag.
    layout->setTag(layoutTag);
    m_area = area;
    m_appTxt->setString(localText("115056"));

    CCLabelQJ* more = CCLabelQJ::create(localText("115189"), byScreen(26, 52));
    more->setColor({0, 203, 36});
    more->setPosition(byScreen(Point(305, 20), Point(760, 40)));
    addChild(more, 0, moreTag);
    updateAllianceInfo(alliance);
    // Touches are not swallowed, so the list can still scroll under the finger.
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

bool JoinAlliaceCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameTxt, m_leaderTxt, m_allianceNumTxt, m_appTxt, m_forceTxt, m_language, m_appNode,
                 m_allianceIcon, m_clickNode, m_backNode, m_RestrictIcon)
        .hides("m_btnJoin")
        .hides("m_applyBtn")
        .hides("bntRevoke");
}

ControlHandler JoinAlliaceCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onViewClick", &JoinAlliaceCell::onViewClick);
}

/** What the page has changed shows when the player comes back. */
void JoinAlliaceCell::onEnter()
{
    TableViewCell::onEnter();
    updateAllianceInfo(m_alliance);
}

void JoinAlliaceCell::updateAllianceInfo(AllianceInfo* alliance)
{
    // Stored before the null check, so that a row reused as the last one forgets its alliance and
    // ignores taps. Its old texts remain, and the table hides them with the layout.
    m_alliance = alliance;
    if (!alliance)
        return;
    m_nameTxt->setString(plainLine("(" + alliance->abbr + ") " + alliance->name));
    m_leaderTxt->setString(plainLine(textWithNames("115015", {alliance->leaderName})));
    m_allianceNumTxt->setString(std::to_string(alliance->curMember) + "/" +
                                std::to_string(alliance->maxMember));
    m_forceTxt->setString(CC_CMDITOAL(alliance->fightpower));
    m_language->setString(localText(alliance->language.empty() ? "115600" : alliance->language));
    // The language and the applied note exclude each other.
    m_language->setVisible(!alliance->isApplied);
    m_appNode->setVisible(alliance->isApplied);

    // A reused row still has the former alliance's flag, and without this the flags would pile up.
    m_allianceIcon->removeAllChildren();
    AllianceFlagPar* flag = AllianceFlagPar::create(alliance->getAllianceIcon());
    flag->setScale(0.8f);
    m_allianceIcon->addChild(flag, 0, AllianceFlagPar::pictureTag);

    // Cleared before the return below, or a reused row would keep the mark of an alliance with
    // demands. The mark needs recruit to be 0 and at least one demand to be set.
    m_RestrictIcon->removeAllChildren();
    if (alliance->recruit != 0 || (alliance->powerRestriction == 0 && alliance->castleRestriction == 0))
        return;
    Sprite* restriction = CCLoadSprite::createSprite("Alliance_Restriction.png");
    restriction->setScale(byScreen(1, 2));
    m_RestrictIcon->addChild(restriction);
}

void JoinAlliaceCell::setHighlight()
{
    tint(pressedColor);
}

void JoinAlliaceCell::unHighlight()
{
    tint(white);
}

void JoinAlliaceCell::tint(const Color3B& color)
{
    // The last row has its layout hidden and nothing to tint.
    if (!getChildByTag(layoutTag)->isVisible())
        return;
    std::vector<Node*> parts;
    CCCommonUtils::getRGBAProtocols(m_backNode, parts);
    // The same tag is used on two levels: it finds the flag in the icon node, then the picture
    // within the flag. The picture may be absent, which the loop checks.
    if (const Node* flag = m_allianceIcon->getChildByTag(AllianceFlagPar::pictureTag))
        parts.push_back(flag->getChildByTag(AllianceFlagPar::pictureTag));
    for (Node* part : parts)
        if (ColorProtocol* colored = part ? part->asColored() : nullptr)
            colored->setColor(color);
}

bool JoinAlliaceCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_area, touch);
}

void JoinAlliaceCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A vertical move of 30 or more counts as scrolling, so 12 opens the page and 30 doesn't. The
    // area is tested as well because a row can reach beyond the visible list.
    if (!m_alliance || movedY(touch) >= 30 || !isTouchInside(m_area, touch) ||
        !isTouchInside(m_clickNode, touch))
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    openPanel(CheckAllianceInfoView::create(m_alliance));
}

void JoinAlliaceCell::onViewClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(AllianceInfoView::create(m_alliance));
}
