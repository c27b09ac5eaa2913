/*
 * Lists the crystal gear that has a crystal price and a level within that of the main city, and
 * describes a piece on request. init reads the city's level and then calls updateInfo, which
 * refills m_itemIds and reloads the list. The list's lambdas read that vector whenever they are
 * asked, so a change to it needs a reload. A tap on a picture comes back from the row through
 * showTipNode, which fills the one shared tip, works out its height, shifts its parts and places
 * it by the touch.
 */
#include "view/popup/equipment/LongJingStoreView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

static constexpr float fullTipHeight = 230;

LongJingStoreView* LongJingStoreView::create(int /*storeType*/, int /*resourceType*/)
{
    return createWith<LongJingStoreView>(&LongJingStoreView::init);
}

bool LongJingStoreView::init()
{
    constexpr float slack = 20;
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {11, 8}, {CCLoadSpriteType::goods});
    loadLayout(this, "LongJingStoreView");
    setTitleName(localText("102160"));
    growDownward(m_infoList, stretchBG(m_buildBG));
    addGround();
    const Size rowSize = byScreen(Size(540, 200), Size(540, 300));
    // The number of rows is rounded up: 5 items give (5 + 1) / 2 = 3. m_itemIds is still empty
    // here, so no row is due before m_tabView is assigned, which the second lambda needs.
    m_tabView = ListView::in(
        m_infoList, rowSize, [this] { return (m_itemIds.size() + 1) / 2; },
        [this](int row)
        {
            // Row 2 of 5 items has right = 5: the left half takes index 4, and the right one,
            // being past the end, gets noItem.
            const size_t right = row * 2 + 1;
            auto* cell = m_tabView->cell<LongJingCell>(
                m_itemIds[right - 1], right < m_itemIds.size() ? m_itemIds[right] : LongJingCell::noItem,
                m_infoList.getObject());
            cell->setDelegate(this);
            return cell;
        });
    m_tabView->setTouchPriority(1);
    m_tabView->stopAtTop(slack);
    // Has to precede updateInfo, which filters by it; with the initial 0, gear of level 1 and
    // above would be missing.
    m_mainCityLv = FunBuildController::getInstance()->getMainCityLv();
    updateInfo();
    m_desNode->setVisible(false);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void LongJingStoreView::addGround()
{
    constexpr float stripHeight = 44;
    // The extra strip covers the remainder: a height of 960 gives 960 / 44 + 1 = 22.8, cut to 22
    // strips, whose steps of 44 reach 968.
    const int count = static_cast<int>(Director::shared()->getWinSize().height / stripHeight + 1);
    for (int i = 0; i < count; ++i)
    {
        Sprite* strip = CCLoadSprite::createSprite("Items_bg_big.png");
        if (isHD())
            strip->setScaleX(1.2f);
        strip->setPositionY(-stripHeight * static_cast<float>(i));
        m_BGNode->addChild(strip);
    }
}

bool LongJingStoreView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_mallNode, m_BGNode, m_buildBG, m_desNode, m_desbg, m_desName, m_desLine1,
                 m_valueNode, m_desLine2, m_desLv)
        .asFamily("m_desNum", m_desNums)
        .asFamily("m_desPara", m_desParas);
}

ControlHandler LongJingStoreView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickHelpBtn", &LongJingStoreView::onClickHelpBtn);
}

void LongJingStoreView::updateInfo()
{
    generateData();
    m_tabView->reloadData();
}

void LongJingStoreView::generateData()
{
    auto* tools = ToolController::getInstance();
    m_itemIds.clear();
    // An item without a crystal price is left out, while one at exactly the city's level is
    // offered.
    for (const int id : tools->m_typeTools[ToolInfo::crystalGear])
        if (const ToolInfo& item = tools->getToolInfoById(id);
            item.priceCrystal > 0 && item.lv <= m_mainCityLv)
            m_itemIds.push_back(id);
}

void LongJingStoreView::onClickHelpBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45214");
}

// The properties of a piece

bool LongJingStoreView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_desNode, touch))
        m_desNode->setVisible(false);
    // The touch is watched only to put the tip away, so it isn't claimed and its later events
    // aren't wanted.
    return false;
}

void LongJingStoreView::showTipNode(int itemId, Touch* touch)
{
    ToolInfo& item = toolOf(itemId);
    m_desName->setString(item.getName());
    m_desLv->setString("Lv:" + std::to_string(item.lv));
    const float height = listProperties(item);
    const Size size(m_desNode->getContentSize().width, height);
    m_desNode->setContentSize(size);
    m_desbg->setContentSize(size);
    // The positions below are meant for the full height. A tip of 135 is 95 short, so the name
    // moves from 211 down to 116.
    const float missing = fullTipHeight - height;
    m_desName->setPositionY(211 - missing);
    m_desLine1->setPositionY(195 - missing);
    m_valueNode->setPositionY(146 - missing);
    placeTip(touch);
    m_desNode->setVisible(true);
}

/** A better quality shows more of what the piece has. The answer is the height that this needs. */
float LongJingStoreView::listProperties(const ToolInfo& item)
{
    const ValueDict* properties = rowOf(item.propertyId);
    const auto names = CCCommonUtils::splitString(properties->getText("show1"), "|");
    const auto values = CCCommonUtils::splitString(properties->getText("num1"), "|");
    // The tip is shared by all items and the loop below writes only the rows that are shown, so
    // the texts of the last item must go first.
    for (int i = 0; i < mostProperties; ++i)
    {
        m_desParas[i]->setString("");
        m_desNums[i]->setString("");
    }
    // Indexed by the first row that is missing. Row 0 never sets the height, which leaves its
    // entry without use.
    const struct
    {
        float height; // when it is the first one that is missing
        Color3B nameColour;
    } ends[] = {
        {0, {}}, {105, {83, 151, 33}}, {135, {71, 132, 225}}, {165, {112, 72, 194}}, {195, {193, 129, 72}}};
    float height = 0;
    for (int i = 0; i < mostProperties; ++i)
    {
        // Rows 0, 2 and 4 show the entries 0, 1 and 2 of the lists; rows 1 and 3 are the hidden
        // ones.
        const size_t known = i / 2; // the rows between those have yet to be found out
        const bool isHidden = i % 2 == 1;
        // With colour 3 and two entries, rows 0 to 2 are shown. Row 3 fails 3 > 3 and sets the
        // height to 165; row 4 is missing too but finds the height already set.
        if ((i == 0 || item.color > i) && (isHidden || std::min(names.size(), values.size()) > known))
        {
            m_desParas[i]->setString(localText(isHidden ? "111655" : names[known]));
            m_desNums[i]->setString(isHidden ? "+???" : "+" + values[known] + "%");
        }
        else if (height == 0 && i > 0)
        {
            height = ends[i].height;
            m_desName->setColor(ends[i].nameColour);
        }
    }
    // It stays 0 when no row from 1 on is missing, as with colour 5 and three entries.
    if (height > 0)
        return height;
    m_desName->setColor({205, 183, 63});
    return fullTipHeight;
}

void LongJingStoreView::placeTip(Touch* touch)
{
    const float window = Director::shared()->getWinSize().width;
    const float width = m_desNode->getContentSize().width * byScreen(1, 2);
    Point place = touch->getStartLocation();
    // Keeps room for the whole width: in a window of 640, a tip of 300 touched at 500 is put at
    // 340.
    place.x = std::min(place.x, window - width);
    // The touch is in the coordinates of the window, while a position counts in those of the
    // parent.
    m_desNode->setPosition(m_desNode->getParent() ? m_desNode->getParent()->convertToNodeSpace(place)
                                                  : place);
}
