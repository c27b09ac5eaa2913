/*
 * Holds what the screens of the kingdom's offices build on: the wall, the loaded layout, the
 * scrolled parts, the sixteen cells and the reading of the "officers" reply. A derived screen
 * calls loadPanel first, since it binds the nodes that the other steps fill, and addCells before
 * takeOfficers, since it reads the table into m_offices. The cells are given the same OfficeInfo
 * objects as that list, so new holders are written there once and the cells only need a refresh.
 */
#include "view/popup/kingdom/KingdomRulersView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/LocalController.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/NameAndPortrait.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/kingdom/KingdomOfficeCells.h"
#include "view/popup/kingdom/KingdomRemoveAppointView.h"
#include "view/popup/kingdom/KingsGiftView.h"
#include "view/shapes/ListView.h"

namespace
{
// Also the index of the first servant: 0 is the king, 1 to 8 are officials, 9 to 16 servants.
constexpr size_t kingAndOfficials = 9;
constexpr size_t allOffices = 17;
constexpr int cellsOfKind = 8;
constexpr int columns = 4;

/** From left to right and in two rows, whose heights are given. */
Point placeOfCell(int number, int firstRow, int secondRow)
{
    // Cell 5 is in column 5 % 4 = 1 and, being past the first four, in the second row: x is 154 on
    // a telephone and 350 on a tablet.
    return {static_cast<float>(number % columns * byScreen(154, 350)),
            static_cast<float>(number < columns ? firstRow : secondRow)};
}

// Children of another type are passed over, so the holder may have nodes of its own beside the
// cells.
template <class Cell>
void refreshCells(const Bound<Node>& holder)
{
    for (Node* child : holder->getChildren())
        if (auto* cell = dynamic_cast<Cell*>(child))
            cell->refreshView();
}
} // namespace

KingdomRulersView::KingdomRulersView() = default;
KingdomRulersView::~KingdomRulersView() = default;

bool KingdomRulersView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_iconNode, m_officalsNode, m_servantNode, m_topNode, m_kingTxt, m_allianceTxt,
                 m_playerTxt, m_officialsTxt1, m_officialsTxt2, m_scNode, m_kingNode, m_oNode, m_sNode,
                 m_giftArea);
}

// Building

void KingdomRulersView::addBackground()
{
    // The tiles hang from their upper edge, for which addWall makes the column one tile longer.
    addWall(this, byScreen(-500, -1200), {0, 1});
}

void KingdomRulersView::loadPanel(const char* layout)
{
    const Node* root = loadLayout(this, layout);
    if (isHD())
    {
        setContentSize(Director::shared()->getWinSize());
    }
    else if (root)
    {
        // Measured before changeBGHeight, because the scroll area must grow by just the
        // difference: from 800 to 950 the background gains 150, and so does m_scNode.
        const float height = m_viewBg->getContentSize().height;
        changeBGHeight(m_viewBg);
        growDownward(m_scNode, m_viewBg->getContentSize().height - height);
    }
    // Hidden only after it has served as the measure.
    m_viewBg->setVisible(false);
}

void KingdomRulersView::addScroll(const std::vector<ScrolledPart>& parts, int contentHeight)
{
    ScrollView* scroll = scrollIn(m_scNode, 2);
    for (const auto& [node, raise] : parts)
    {
        // A layout may lack a part; it is left out.
        if (!node)
            continue;
        // Detached without cleanup, so that its actions and timers go on under the new parent.
        node->removeFromParent(false);
        node->moveBy(0, static_cast<float>(raise));
        scroll->addChild(node);
    }
    showFromTop(scroll, static_cast<float>(contentHeight));
    m_officialsTxt1->setString(localText("110026"));
    m_officialsTxt2->setString(localText("110027"));
}

void KingdomRulersView::addCells(bool manage)
{
    m_offices = readOffices();
    for (int i = 0; i < cellsOfKind; ++i)
    {
        // Skips the king at index 0. When the table is too short the cells are still made, with no
        // office, and the grid keeps its shape.
        OfficeInfo* office = m_offices.size() > kingAndOfficials ? m_offices[i + 1].getObject() : nullptr;
        KingdomOfficalsCell* official = KingdomOfficalsCell::create(office, m_scNode, manage);
        official->setPosition(placeOfCell(i, byScreen(-150, 0), byScreen(-390, -500)));
        m_oNode->addChild(official);

        // The last servant, i = 7, reads index 7 + 9 = 16, the end of a full table.
        office = m_offices.size() == allOffices ? m_offices[i + kingAndOfficials].getObject() : nullptr;
        KingdomServantCell* servant = KingdomServantCell::create(office, m_scNode, manage);
        servant->setPosition(placeOfCell(i, byScreen(-95, 0), byScreen(-295, -420)));
        m_sNode->addChild(servant);
    }
}

// Who rules

void KingdomRulersView::takeOfficers(
    const ValueDict* reply, const std::function<void(OfficeInfo& office, const ValueDict* entry)>& taken)
{
    // The reply names holders, not vacancies, so all offices are emptied first and the ones not
    // listed end up vacant. A reply without "officers" leaves the known holders alone.
    if (reply->getArray("officers"))
        for (OfficeInfo* office : m_offices)
            office->holderUid = office->holderName = office->holderPic = "";
    for (const ValueDict* entry : reply->records("officers"))
    {
        OfficeInfo* office = findOffice(m_offices, entry->getInt("positionId"));
        // An id that the table lacks is ignored, and `taken` doesn't hear of it.
        if (!office)
            continue;
        takeHolder(*office, entry);
        office->holderAllianceName = entry->getText("alliancename");
        // Called once the holder and his alliance are in place, so the screen can add to them or
        // show them right away.
        taken(*office, entry);
    }
    refreshView();
}

void KingdomRulersView::showKingdomName(const std::string& name)
{
    m_kingTxt->setString(localText("110023", {name}));
}

void KingdomRulersView::showKing(const OfficeInfo& king)
{
    constexpr int longestName = 19;
    // One text goes into the other as its parameter.
    const std::string vacant = localText("110025", {localText("110077")});
    m_playerTxt->setString(king.holderUid.empty() ? vacant : cutName(king.holderName, longestName));
    m_allianceTxt->setString(king.holderAllianceName);
}

void KingdomRulersView::showPortrait(const std::string& pic)
{
    // The old portrait goes in either case; an empty name leaves the place blank.
    m_iconNode->removeAllChildren();
    if (!pic.empty())
        m_iconNode->addChild(CCLoadSprite::createSprite(pic + "_middle.png"));
}

void KingdomRulersView::refreshView()
{
    refreshCells<KingdomOfficalsCell>(m_oNode);
    refreshCells<KingdomServantCell>(m_sNode);
}

OfficeInfo* KingdomRulersView::getKing() const
{
    // Null until addCells has read the table.
    return findOffice(m_offices, OfficeInfo::king);
}

// Touches

bool KingdomRulersView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims each touch, without which the end of it wouldn't be reported.
    return true;
}

void KingdomRulersView::openKingsOffice()
{
    // Opened without the king's actions: his own office is neither filled nor vacated from here.
    if (OfficeInfo* king = getKing())
        openPopup(KingdomRemoveAppointView::create(king, false));
}

void KingdomRulersView::openGifts()
{
    openPanel(KingsGiftView::create());
}
