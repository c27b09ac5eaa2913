/*
 * Draws a building's table of levels from a single text, with the description above it. updateInfo
 * finds the building and works from the bottom up: analyzeInfo builds the table and gives its
 * height, the divider and description go on top, and the sum tells the scroll view how tall its
 * content is. Row grounds and texts gather in two separate layers, filled downward from 0 and
 * lifted by the table's height at the end. init creates the scroll view and both layers, so it
 * must have run before onEnter calls updateInfo.
 */
#include "view/popup/buildings/BuildMoreInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/buildings/BuildingTitle.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr Color3B titleColor{227, 214, 182};
constexpr Color3B textColor{165, 156, 140};
constexpr int textSize = 22;
constexpr int lineGap = 5;

std::vector<std::string> parts(const std::string& text, const char* separator)
{
    return CCCommonUtils::splitString(text, separator);
}

/** "text,number,number" */
std::string lineText(const std::string& line)
{
    // The first field is a text key, and up to two more are numbers to fill in: "102,1500,20"
    // looks up 102 with 1500 and 20. More than three fields give an empty text.
    const std::vector<std::string> fields = parts(line, ",");
    if (fields.empty() || fields.size() > 3)
        return "";
    std::vector<std::string> numbers;
    for (size_t i = 1; i < fields.size(); ++i)
        numbers.push_back(CC_CMDITOA(wholeOf(fields[i])));
    return localText(fields[0], numbers);
}

int heightOf(const CCLabelQJ* label)
{
    return static_cast<int>(label->getShownSize().height);
}

/** Narrowed when it is much too wide for its column, else in a smaller font. */
int fitHeader(CCLabelQJ* label, float column)
{
    // In a column of 100, a header 120 wide gets font size 22 - 20 / 11 = 21. One 160 wide is past
    // the tolerance and is scaled to 128 / 160 = 0.8. The scale stops at 0.5, so a header wider
    // than 256 still sticks out beyond that width.
    const auto width = static_cast<float>(static_cast<int>(label->getContentSize().width));
    const int height = heightOf(label);
    constexpr int tolerance = 28;
    LOG_INFO("int1=%d", static_cast<int>(width));
    LOG_INFO("int2=%d", static_cast<int>(column));
    if (width > column + tolerance)
        label->setScaleX(std::max((column + tolerance) / width, 0.5f));
    else if (width > column)
    {
        const int size = std::max(textSize - static_cast<int>(width - column) / 11, 15);
        label->setFontSize(static_cast<float>(size));
        LOG_INFO("fs=%f,dw=%f,Size:%f", static_cast<double>(textSize), static_cast<double>(width - column),
                 static_cast<double>(size));
        // The height was measured in the old font, so it is scaled along: 44 at size 21 becomes
        // 42.
        return height * size / textSize;
    }
    // Headers narrowed by scale end here too, as only their x scale changes.
    return height;
}
} // namespace

BuildMoreInfoView* BuildMoreInfoView::create(int buildKey, bool /*flag*/, int /*source*/)
{
    return createWith<BuildMoreInfoView>(&BuildMoreInfoView::init, buildKey);
}

bool BuildMoreInfoView::init(int buildKey)
{
    PopupBaseView::init();
    loadSheets({1001});
    setIsHDPanel(true);
    m_buildKey = buildKey;
    loadLayout(this, "BuildMoreInfoView");
    // A whole number, so the halved shift of m_mainNode drops the fraction: 101 more height moves
    // it by 50.
    const int extra = static_cast<int>(getExtendHeight());
    m_buildBG->growBy(0, static_cast<float>(extra));
    growDownward(m_infoList, static_cast<float>(extra));
    m_mainNode->moveBy(0, static_cast<float>(extra / 2));

    m_scrollView = scrollIn(m_infoList);
    // Made once. Each updateInfo takes both layers out of the scroll view, empties them and fills
    // them again.
    m_groundLayer = Node::create();
    m_textLayer = Node::create();
    return true;
}

bool BuildMoreInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_buildBG, m_infoList, m_mainNode, m_closeBtn, m_titleText);
}

ControlHandler BuildMoreInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &BuildMoreInfoView::onCloseClick);
}

void BuildMoreInfoView::onEnter()
{
    PopupBaseView::onEnter();
    updateInfo();
}

void BuildMoreInfoView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

// From the bottom up: the table, a divider, the description

void BuildMoreInfoView::updateInfo()
{
    // DragonBuildingController is asked first, and only a key it does not know goes to
    // FunBuildController. Either way the record is copied, so the page works on one fixed state.
    const FunBuildInfo* inValley = DragonBuildingController::findBuilding(m_buildKey);
    const FunBuildInfo building =
        inValley ? *inValley : FunBuildController::getInstance()->getFunbuildById(m_buildKey);
    // Level and type must be stored before analyzeInfo, since addRowGround marks the row by the
    // level and placeLine checks the type.
    m_level = building.level;
    m_type = building.type;
    m_titleText->setString(buildingTitle(building));
    m_titleText->setColor(titleColor);

    m_scrollView->removeAllChildren();
    m_groundLayer->removeAllChildren();
    m_textLayer->removeAllChildren();
    float y = analyzeInfo(building.information);
    addDivider(y);
    // With a table 300 high, the divider stands at 300 and the description's lower edge at 340.
    // Its upper edge is then the full height; without a description that is 320.
    y += 20;
    if (!building.description.empty())
        y = addDescription("    " + localText(building.description), y + 20);
    showFromTop(m_scrollView, y);
}

void BuildMoreInfoView::addDivider(float y)
{
    // The divider is two copies of one picture, the second flipped, shifted right and 2 lower.
    // Both are stretched to the list's width and a height of 20: a picture of 200 by 10 in a list
    // 600 wide gets the scales 3 and 2.
    for (const bool isMirrored : {false, true})
    {
        Sprite* line = CCLoadSprite::createSprite("com1001_mail_line_01.png");
        const Size& size = line->getContentSize();
        line->setScale(m_infoList->getContentSize().width / size.width, 20 / size.height);
        line->setAnchorPoint({0, 0});
        line->setColor({29, 24, 24});
        line->setFlipX(isMirrored);
        line->setPosition(isMirrored ? 155 : 0, isMirrored ? y - 2 : y);
        m_scrollView->addChild(line);
    }
}

float BuildMoreInfoView::addDescription(const std::string& text, float y)
{
    // The width of 500 makes the text wrap, and the height of 0 leaves it open, so the height can
    // only be read from the finished label. Anchored at its lower edge, the text grows upward from
    // y.
    CCLabelQJ* label =
        CCLabelQJ::create(text, 20, {500, 0}, HorizontalAlignment::left, VerticalAlignment::top);
    label->setAnchorPoint({0.5f, 0});
    label->setColor(titleColor);
    label->setPosition(m_infoList->getContentSize().width / 2, y);
    m_scrollView->addChild(label);
    return y + label->getShownSize().height;
}

// The table: rows apart by "|", columns by ";", the lines of a cell by "*"

float BuildMoreInfoView::analyzeInfo(const std::string& table)
{
    const float width = m_infoList->getContentSize().width;
    Columns columns;
    float height = 0;
    int row = 0;
    for (const std::string& line : parts(table, "|"))
    {
        const std::vector<std::string> cells = parts(line, ";");
        // A single cell takes the full width. Otherwise the cells after the first share what it
        // leaves: in a list 600 wide, six cells give (600 - 100) / 5 = 100 each. The guard on the
        // size also keeps the division from a zero.
        if (cells.size() == 1)
            columns.first = width;
        else if (cells.size() > 1)
            columns.other = static_cast<float>(static_cast<int>(width - columns.first) /
                                               (static_cast<int>(cells.size()) - 1));
        int rowHeight = 0;
        for (size_t i = 0; i < cells.size(); ++i)
            rowHeight = std::max(rowHeight, addCell(cells[i], row, static_cast<int>(i), columns, -height));
        // Each line of a cell brings a gap after it, and the last one is taken off again. Two
        // lines of 26 make 62, then 57, and with the margin the row is 67 high. A row without text
        // still takes 10.
        rowHeight = rowHeight < 1 ? 0 : rowHeight - lineGap;
        addRowGround(row, -height, static_cast<float>(rowHeight + 10));
        height += static_cast<float>(rowHeight + 10);
        ++row;
    }
    // The rows were placed from 0 down to -height, so lifting the layers by the height puts the
    // table's foot at 0. The ground layer is added first to lie behind the texts.
    for (Node* layer : partsOf(m_groundLayer, m_textLayer))
    {
        layer->setPosition(0, height);
        m_scrollView->addChild(layer);
    }
    return height;
}

/** Gives the cell's height. */
int BuildMoreInfoView::addCell(const std::string& cell, int row, int column, const Columns& columns,
                               float top)
{
    constexpr float inset = 5; // below the row's upper edge
    int height = 0;
    for (const std::string& text : parts(cell, "*"))
    {
        CCLabelQJ* line = CCLabelQJ::create(lineText(text), textSize);
        line->setColor(textColor);
        // Has to come before the measuring below, because it sets the width at which the text
        // wraps and with it the height.
        placeLine(line, column, columns, top - static_cast<float>(height) - inset);
        m_textLayer->addChild(line);
        height += (row == 0 && column > 0 ? fitHeader(line, columns.other) : heightOf(line)) + lineGap;
    }
    return height;
}

void BuildMoreInfoView::placeLine(CCLabelQJ* line, int column, const Columns& columns, float y) const
{
    line->setVerticalAlignment(VerticalAlignment::center);
    if (column == 0)
    {
        line->setDimensions({columns.first, 0});
        line->setHorizontalAlignment(HorizontalAlignment::center);
        line->setAnchorPoint({0.5f, 1});
        line->setPosition(columns.first / 2, y);
        return;
    }
    // The third column of a watch tower has a fixed place and width. Elsewhere, with both widths
    // at 100, column 1 starts at 105 and column 2 at 205, and each text is 80 wide.
    const bool isWide = column == 2 && m_type == FunBuildController::watchTower;
    line->setDimensions({isWide ? 330 : columns.other - 20, 0});
    line->setHorizontalAlignment(HorizontalAlignment::left);
    line->setAnchorPoint({0, 1});
    line->setPosition(isWide ? 225 : static_cast<float>(column - 1) * columns.other + columns.first + 5, y);
}

void BuildMoreInfoView::addRowGround(int row, float top, float height)
{
    // Row 0 holds the headers, so a row's number is its level, and a level of 0 or less marks
    // nothing. At level 2, row 2 gets the red ground, the odd rows a faint black one and the other
    // even rows none.
    const bool isCurrent = m_level > 0 && m_level == row;
    if (!isCurrent && row % 2 == 0)
        return;
    NineSprite* ground = CCLoadSprite::createScale9Sprite(isCurrent ? "10PXred.png" : "10PXblack.png");
    if (!isCurrent)
        ground->setInsets({2, 2, 2, 2});
    ground->setPreferredSize({m_infoList->getContentSize().width, height});
    ground->setAnchorPoint({0, 1});
    ground->setPosition(0, top);
    ground->setOpacity(isCurrent ? 150 : 50);
    m_groundLayer->addChild(ground);
}
