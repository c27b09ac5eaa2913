/*
 * Shows the player's materials or equipment as a list of rows, one page at a time. generateData
 * asks listMaterials or listEquipment for text entries and cuts them into rows in m_data, from
 * which the list view then builds its cells. Changes of page, stock or selection end in
 * refreshView or refreashData, which both generate first and reload afterwards; the second keeps
 * the list where it was. init only prepares the layout, the list and the observers, and the first
 * filling happens in onEnter.
 */
#include "view/popup/equipment/EquipmentBagView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "view/popup/equipment/PieceLook.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <map>

namespace
{
constexpr int leastRows = 10;

/** The higher level first, then the better quality. */
bool sortEquipList1(int id1, int id2)
{
    const EquipmentInfo& a = EquipmentController::getInstance()->getKind(id1);
    const EquipmentInfo& b = EquipmentController::getInstance()->getKind(id2);
    // The tuples are compared from the left, so level 20 with colour 1 comes before level 10 with
    // colour 5. The comparison must stay strict: with >= two equal kinds would each come before
    // the other, which the sort does not allow.
    return std::tie(a.level, a.color) > std::tie(b.level, b.color);
}
} // namespace

EquipmentBagView* EquipmentBagView::create(bool fromWorkshop)
{
    return createWith<EquipmentBagView>(&EquipmentBagView::init, fromWorkshop);
}

bool EquipmentBagView::init(bool fromWorkshop)
{
    PopupBaseView::init();
    m_fromWorkshop = fromWorkshop;
    useSheets(this, {11, 306}, {CCLoadSpriteType::goods, CCLoadSpriteType::equipment});
    setIsHDPanel(true);
    const Node* layout = loadLayout(this, "EquipmentBagView");
    // stretch() works on nodes that the layout binds, so it runs only if the layout was loaded. It
    // has to come before addWall(), which reads the final height of the list.
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    else if (layout)
        stretch();
    setTitleName(localText("119007"));
    addWall();

    m_mateBtnTxt->setVisible(isHD());
    m_equiBtnTxt->setVisible(isHD());
    m_mateBtnTxt->setString(localText("119026"));
    m_equiBtnTxt->setString(localText("119027"));
    if (!isHD())
    {
        CCCommonUtils::setButtonTitle(m_mateBtn, localText("119026"));
        CCCommonUtils::setButtonTitle(m_equiBtn, localText("119027"));
    }
    // Both functions read m_data and m_listType when they are called, not now. Changing the page
    // therefore needs no new list view, only new data and a reload.
    m_tabView = ListView::in(
        m_infoList, byScreen(Size(540, 180), Size(1480, 310)), [this] { return m_data.size(); },
        [this](int i)
        { return m_tabView->cell<EquipmentBagCell>(m_data[i], m_listType, m_infoList.getObject()); });
    m_tabView->setTouchPriority(1);

    // The selection is static and outlives the view, so a new bag would otherwise open with the
    // entry tapped in the last one.
    EquipmentBagCell::s_selectedEntry.clear();
    // The buttons are set directly because choosePage would also fill the list, which is left to
    // onEnter. Their state must agree with the page that m_listType starts with.
    m_equiBtn->setEnabled(true);
    m_mateBtn->setEnabled(false); // the disabled one is the selected one
    addFire();

    touchesOnStage(this, 1, Swallow::no);
    // These changes rebuild the list in place, so the player does not lose his position. closeView
    // goes through setRefreshView instead, which does a plain reload.
    for (const char* change :
         {EquipmentController::materialCreateEnd, EquipmentController::bagShowDes, LogInData::renewed})
        observeOnStage(this, change, &EquipmentBagView::refreashData);
    observeOnStage(this, openedFromWorkshop, &EquipmentBagView::setFromWorkshop);
    observeOnStage(this, EquipmentController::closeView, &EquipmentBagView::setRefreshView);
    return true;
}

void EquipmentBagView::stretch()
{
    changeBGHeight(m_buildBG);
    // The extra height is cut to whole units, and the list and its background grow by the same
    // amount so that they stay aligned.
    const float extra = std::trunc(getExtendHeight());
    for (Node* part : partsOf(m_infoList, m_bg2))
        part->growBy(0, extra);
}

void EquipmentBagView::addWall()
{
    constexpr const char* tile = "Hutch_wall.png";
    constexpr float tileHeight = 81;
    // The children of a sprite batch must share its texture, so every sprite added here is made
    // from the same tile.
    SpriteBatch* wall = addTileBatch(m_BGNode.operator->(), tile);
    // The 2 covers the part lost by rounding down and leaves some overlap, and the loop includes
    // the last row. A list 810 high gives 810 / 81 + 2 = 12, so 13 tiles in each of the two
    // columns, from y = -11 down to -983.
    const int rows = static_cast<int>(m_infoList->getContentSize().height / tileHeight + 2);
    for (int row = 0; row <= rows; ++row)
        for (const float x : {0.f, byScreen(619.f, 1356.f)})
        {
            Sprite* sprite = CCLoadSprite::createSprite(tile);
            if (isHD())
            {
                sprite->setScaleX(2.4f);
                sprite->setAnchorPoint({0, 0});
            }
            sprite->setPosition(x, -tileHeight * static_cast<float>(row) - 11);
            wall->addChild(sprite);
        }
}

void EquipmentBagView::addFire()
{
    addParticles(m_fireNode1, "UiFire_", 4);
    addParticles(m_fireNode2, "UiFire_", 4);
}

bool EquipmentBagView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_BGNode, m_infoList, m_buildBG, m_bg2, m_mateBtn, m_equiBtn, m_helpBtn, m_mateBtnTxt,
                 m_equiBtnTxt, m_fireNode1, m_fireNode2);
}

ControlHandler EquipmentBagView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickMateBtn", &EquipmentBagView::onClickMateBtn)
        .does("onClickEquiBtn", &EquipmentBagView::onClickEquiBtn)
        .does("onClickHelpBtn", &EquipmentBagView::onClickHelpBtn);
}

void EquipmentBagView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showEquipOrBagBtn(2);
    // Who comes back finds the list where he left it.
    if (m_hasEntered)
        refreashData(nullptr);
    else
        refreshView();
    m_hasEntered = true;
}

void EquipmentBagView::onExit()
{
    UIComponent::getInstance()->showEquipOrBagBtn(0);
    PopupBaseView::onExit();
}

// The list

void EquipmentBagView::refreshView()
{
    generateData();
    m_tabView->reloadData();
}

void EquipmentBagView::refreashData(RefObject* /*object*/)
{
    generateData();
    m_tabView->reloadInPlace();
}

void EquipmentBagView::setRefreshView(RefObject* /*object*/)
{
    refreshView();
}

void EquipmentBagView::setFromWorkshop(RefObject* answer)
{
    // Without an answer the flag keeps its value; otherwise a number above 0 sets it and any other
    // clears it.
    if (answer)
        m_fromWorkshop = numberIn(answer) > 0;
}

void EquipmentBagView::generateData()
{
    m_data.clear();
    const auto inRow = static_cast<size_t>(EquipmentBagCell::slotCount());
    for (const std::string& entry :
         m_listType == EquipmentBagCell::materials ? listMaterials() : listEquipment())
    {
        // A new row starts at the first entry and whenever the last row is full. Nine entries on a
        // phone give rows of 4, 4 and 1; the cell itself pads the short one.
        if (m_data.empty() || m_data.back().size() == inRow)
            m_data.emplace_back();
        m_data.back().push_back(entry);
    }
    // Rows without entries are added up to leastRows, so that a nearly empty bag still shows its
    // slots. The three rows of nine entries get seven more.
    if (m_data.size() < leastRows)
        m_data.resize(leastRows);
}

/** The highest id first. */
std::vector<std::string> EquipmentBagView::listMaterials() const
{
    auto* tools = ToolController::getInstance();
    std::vector<int> ids;
    // Materials the player has run out of stay known to the controller, so the count decides
    // whether one is listed.
    for (const int id : tools->m_materials)
        if (tools->getToolInfoById(id).getCNT() > 0)
            ids.push_back(id);
    std::ranges::sort(ids, std::greater());
    std::vector<std::string> entries;
    for (const int id : ids)
        entries.push_back(std::to_string(id));
    return entries;
}

/** First what is only material, counted; then site by site what is worn and what could be. */
std::vector<std::string> EquipmentBagView::listEquipment() const
{
    constexpr int siteCount = 8;
    const auto* equipment = EquipmentController::getInstance();
    std::map<int, int> counts;
    std::map<int, std::vector<std::string>> bySite;
    // Real pieces keep their own uuid, sorted by site, because each is opened by itself. The
    // others are interchangeable and are only counted by id.
    for (const auto& [uuid, id] : equipment->m_bagEquips)
    {
        const EquipmentInfo& kind = equipment->getKind(id);
        if (kind.isReal())
            bySite[kind.site].push_back(uuid);
        else
            ++counts[id];
    }
    std::vector<int> groups;
    for (const auto& [id, count] : counts)
        groups.push_back(id);
    // The map hands over the ids in ascending order, and the stable sort keeps that order between
    // kinds of equal level and colour.
    std::ranges::stable_sort(groups, sortEquipList1);

    std::vector<std::string> entries;
    for (const int id : groups)
    {
        // The next quality of a kind is taken to have the id that follows. With two of 1000130 and
        // one of 1000131 this makes "1000130_2_1", then "1000131_1_0" for the other if there is no
        // 1000132. The cell takes this text apart again, so both must keep to the same format.
        const auto next = counts.find(id + 1);
        entries.push_back(std::to_string(id) + "_" + std::to_string(counts[id]) + "_" +
                          std::to_string(next == counts.end() ? 0 : next->second));
    }
    for (int site = 0; site < siteCount; ++site)
    {
        if (const std::string worn = equipment->FindOnEquipBySite(site); !worn.empty())
            entries.push_back(worn);
        // For a site without pieces this creates an empty list, which adds nothing.
        std::vector<std::string>& uuids = bySite[site];
        // The projection turns each uuid into its kind's id, so the same comparison serves here.
        // at() finds every uuid, since all of them were collected from this very map.
        std::ranges::stable_sort(uuids, sortEquipList1,
                                 [&](const std::string& uuid) { return equipment->m_bagEquips.at(uuid); });
        entries.insert(entries.end(), uuids.begin(), uuids.end());
    }
    return entries;
}

// What the player does

void EquipmentBagView::choosePage(EquipmentBagCell::Page page)
{
    // The button of the open page is disabled, which marks it and keeps it from being pressed
    // again. m_listType has to be set before refreshView(), because generateData reads it to
    // choose the entries.
    m_mateBtn->setEnabled(page != EquipmentBagCell::materials);
    m_equiBtn->setEnabled(page != EquipmentBagCell::equipment);
    m_listType = page;
    refreshView();
}

void EquipmentBagView::onClickMateBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    choosePage(EquipmentBagCell::materials);
}

void EquipmentBagView::onClickEquiBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    choosePage(EquipmentBagCell::equipment);
}

void EquipmentBagView::onClickHelpBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45213");
}

bool EquipmentBagView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Touches inside the list are left to its cells, so this view only follows those that begin
    // beside it.
    return !isTouchInside(m_infoList, touch);
}

/** A tap beside the list forgets what was selected in it. */
void EquipmentBagView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTap(touch, 10) || EquipmentBagCell::s_selectedEntry.empty())
        return;
    // The selection must be cleared before the reload, because the cells look it up while they are
    // filled. With nothing selected the reload is spared.
    EquipmentBagCell::s_selectedEntry.clear();
    refreashData(nullptr);
}
