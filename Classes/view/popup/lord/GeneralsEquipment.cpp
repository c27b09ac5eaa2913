/*
 * Draws the equipment sites round the lord's picture, answers touches on them and runs the glow
 * that points to a forgeable piece. With m_otherInfo set, the pieces come from that player's list
 * and may be hidden by his choice; without it, they come from the player's own worn equipment.
 * onRefreshEquip clears all sites, then fills each with its piece or an empty picture, and notes
 * the items that onShowEquipTip names later. The crystal site counts as closed until m_crystalOpen
 * is set, and closedSite never opens.
 */
#include "view/popup/lord/GeneralsPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/SoundController.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/popup/equipment/PieceLook.h"
#include "view/shapes/QualityGround.h"

// The sites round the lord's picture

namespace
{
constexpr int pictureSize = 90;
constexpr int forgeTile = 53;
constexpr int glowingSites = 6;
constexpr int crystalCastleLevel = 15;

struct SiteIcons
{
    const char* empty;
    const char* closed;
};
// Indexed by site, so the order of the rows must follow the site numbers.
constexpr SiteIcons siteIcons[] = {
    {"icon_weapons.png", "icon_weapons_close.png"}, {"icon_peeping.png", "icon_peeping_close.png"},
    {"icon_clothes.png", "icon_clothes_close.png"}, {"icon_trousers.png", "icon_trousers_close.png"},
    {"icon_shoes.png", "icon_shoes_close.png"},     {"icon_ring.png", "icon_ring_close.png"},
    {"icon_long_close.png", "icon_long_close.png"},
};

// Indexed by a piece's colour, 0 to 5; showItem draws no frame for a colour outside that range.
constexpr const char* colourFrames[] = {"icon_kuang_bai.png", "icon_kuang_lv.png",    "icon_kuang_lan.png",
                                        "icon_kuang_zi.png",  "icon_kuang_cheng.png", "icon_kuang_jin.png"};

EquipmentController* equipment()
{
    return EquipmentController::getInstance();
}
} // namespace

void GeneralsPopupView::onRefreshEquip()
{
    CCLoadSprite::doResourceByCommonIndex(100, true);
    // Refilled below only from the player's own worn pieces, so it stays empty while another lord
    // is shown.
    m_siteUuids.clear();
    for (int site = 0; site < sites; ++site)
    {
        m_equipNodes[site]->removeAllChildren();
        m_redPoints[site]->setVisible(false);
        m_equipLabels[site]->setString("");
    }
    if (m_otherInfo && !m_otherInfo->showEquip)
    {
        showClosedSites();
        return;
    }

    std::vector<int> items;
    if (m_otherInfo)
    {
        items = m_otherInfo->equipIds;
    }
    else
    {
        for (const auto& [uuid, itemId] : equipment()->m_wornEquips)
        {
            m_siteUuids[equipment()->getKind(itemId).site] = uuid;
            items.push_back(itemId);
        }
    }
    bool isFilled[sites] = {};
    for (const int itemId : items)
    {
        const EquipmentInfo& kind = equipment()->getKind(itemId);
        const int site = kind.site;
        // This check must come before the site is used, since it indexes isFilled here and the
        // site's nodes in showItem.
        if (kind.id == 0 || site < 0 || site >= sites)
            continue; // the tables are older than the piece
        isFilled[site] = true;
        showItem(itemId);
    }
    for (int site = 0; site < sites; ++site)
        if (!isFilled[site])
            showEmptySite(site);
}

/** The player does not want his equipment seen. */
void GeneralsPopupView::showClosedSites()
{
    // Stops before closedSite, which gets no picture, and passes over the crystal site while that
    // is not open.
    for (int site = 0; site < closedSite; ++site)
    {
        if (site == crystalSite && !m_crystalOpen)
            continue;
        m_equipNodes[site]->addChild(
            CCLoadSprite::createSprite(siteIcons[site].closed, true, CCLoadSpriteType::icon));
        m_redPoints[site]->setVisible(false);
        m_eLvBgs[site]->setVisible(false);
    }
}

void GeneralsPopupView::showItem(int itemId)
{
    const EquipmentInfo& kind = equipment()->getKind(itemId);
    const int site = kind.site;
    // Noted for onShowEquipTip, and before the return below, so a piece on closedSite is recorded
    // though not drawn.
    m_siteItems[site] = itemId;
    if (site == closedSite)
        return;
    addOnGround(m_equipNodes[site], kind.color, pictureSize,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                           CCLoadSpriteType::equipment));
    // The colour is used as an index, so both ends are checked; std::ssize is signed, which keeps
    // the comparison with a negative colour right.
    const bool hasColour = kind.color >= 0 && kind.color < std::ssize(colourFrames);
    if (hasColour)
        m_equipNodes[site]->addChild(CCLoadSprite::createSprite(colourFrames[kind.color]));
    m_equipLabels[site]->setString("Lv." + std::to_string(kind.level));
    if (site != crystalSite)
        return;
    // The old sparkle goes first, or each refresh would add another. Colour 0 has a frame but no
    // sparkle, so only 1 to 5 get one.
    m_particle7->removeAllChildren();
    if (hasColour && kind.color > 0)
        showCrystalSparkle(m_particle7.operator->(), kind.color, byScreen(2.1f, 4));
}

void GeneralsPopupView::showEmptySite(int site)
{
    if (site != closedSite && (site != crystalSite || m_crystalOpen))
        m_equipNodes[site]->addChild(
            CCLoadSprite::createSprite(siteIcons[site].empty, true, CCLoadSpriteType::icon));
    // The red point is for the player's own lord only, where he can act on it.
    m_redPoints[site]->setVisible(!m_otherInfo && equipment()->IsExsitRealEquipBySite(site));
}

int GeneralsPopupView::siteUnder(Touch* touch) const
{
    // A touch outside m_infoNode hits no site, even if a site's picture reaches there. Where
    // pictures overlap, the lowest site number wins, and -1 means none.
    if (isTouchInside(m_infoNode, touch))
        for (int site = 0; site < sites; ++site)
            if (isTouchInside(m_eBgSprs[site], touch))
                return site;
    return -1;
}

void GeneralsPopupView::onClickEquip(int site)
{
    SoundController::sharedSound()->playEffects("ui_confirm");
    FunBuildController* city = FunBuildController::getInstance();
    const auto forge = city->m_tiles.find(forgeTile);
    // The checks run from general to special, and the first that fails gives its hint: the forge's
    // tile must be there, unlocked and not hidden, then the site must be open, and last the
    // crystal site needs the castle level. At castle level 14 it gives a hint, at 15 the panel
    // opens.
    if (forge == city->m_tiles.end() || forge->second.state == TileInfo::locked || forge->second.hide == 1)
        hint("119000");
    else if (site == closedSite || (site == crystalSite && !m_crystalOpen))
        hint("119023");
    else if (site == crystalSite && city->getMainCityLv() < crystalCastleLevel)
        hint("111659");
    else
        openPanel(EquipNewUseView::create(site, 0));
}

void GeneralsPopupView::onShowEquipTip(int site)
{
    if (site == closedSite || (site == crystalSite && !m_crystalOpen))
    {
        hint("119023");
        return;
    }
    // Needs m_otherInfo to be set, so this method is for another player's lord; the player's own
    // sites go through onClickEquip.
    if (!m_otherInfo->showEquip)
    {
        hint("113802");
        return;
    }
    const auto item = m_siteItems.find(site);
    if (item == m_siteItems.end())
        return;
    m_equipTipLabel->setString(CCCommonUtils::getNameById(std::to_string(item->second)));
    // Sites fill two columns row by row: site 3 is column 1, row 1, which gives (10, 82) in the
    // first layout and (-33, 446.7) in the second.
    const int column = site % 2;
    const int row = site / 2;
    m_equipTipNode->setPosition(byScreen(Point(column * 210.f - 200, 190 - row * 108.f),
                                         Point(column * 326.f - 359, 653 - row * 206.3f)));
    m_equipTipNode->setVisible(true);
}

// The glow on the site for which a first piece can be forged

void GeneralsPopupView::updateEquipTips(RefObject* /*unused*/)
{
    if (!isOwn())
    {
        m_receiveGlow->removeFromParent();
        return;
    }
    m_glowSites.clear();
    m_glowIndex = 0;
    // The loop ends with the first site found, so at most one site glows and m_glowIndex stays
    // valid at 0.
    for (int site = 0; site < glowingSites && m_glowSites.empty(); ++site)
    {
        if (!equipment()->isShowEquipTips(site))
            continue;
        LOG_INFO("ShowEquipTips(%d)", site);
        m_glowSites.push_back(site);
    }
    if (m_glowSites.empty())
    {
        m_receiveGlow->removeFromParent();
        return;
    }
    // Registered before the first round is started below, so that the end of each "Loop" timeline
    // starts the next.
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(this, &GeneralsPopupView::equipLoopGlowCallBack);
    equipLoopGlowCallBack();
}

/** It stays the callback, and so the glow goes on until another timeline brings its own. */
void GeneralsPopupView::equipLoopGlowCallBack()
{
    // The callback stays registered after updateEquipTips has emptied the list, and this return is
    // what then ends the loop.
    if (m_glowSites.empty())
        return;
    const Node* place = m_equipNodes[m_glowSites[m_glowIndex]]->getParent();
    // A node's position counts from its parent, so m_mainNode's own position is added to place the
    // glow over the site.
    if (place)
        m_receiveGlow->setPosition(place->getPosition() + m_mainNode->getPosition());
    playTimeline("Loop");
}
