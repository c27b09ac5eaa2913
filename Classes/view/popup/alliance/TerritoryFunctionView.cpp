/*
 * Fills a popup with one row for each record of the "territory_effect" table, with grey pictures
 * as long as the fortress is still to be built. The view's init loads the layout and sets the
 * texts before it fits the parts to the window, because the fitting measures the description as it
 * is shown. The rows are then stacked upwards in the scroll view, and their summed height is what
 * lets the list begin at its top. A row is handed just an id and whether the bonus is at work, and
 * looks up the rest itself.
 */
#include "view/popup/alliance/TerritoryFunctionView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/WorldTypes.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <cmath>

// An id that is not in the table gives an empty name, which init passes on to createSprite as it
// is. A new bonus therefore needs an entry here as well as its record.
static std::string pictureOf(const std::string& effectId)
{
    static constexpr const char* pictures[][2] = {{"45000", "gather_buff.png"},
                                                  {"45001", "resource_buff.png"},
                                                  {"45002", "storage_buff.png"},
                                                  {"45003", "def_buff.png"}};
    for (const auto& [id, picture] : pictures)
        if (effectId == id)
            return picture;
    return "";
}

// A bonus

TerritoryFunctionCell* TerritoryFunctionCell::create(const std::string& effectId, bool isAtWork)
{
    return createWith<TerritoryFunctionCell>(&TerritoryFunctionCell::init, effectId, isAtWork);
}

bool TerritoryFunctionCell::init(const std::string& effectId, bool isAtWork)
{
    useSheets(this, {504});
    CCBLoadFile("TerritoryFunctionCell", this, this);
    const ValueDict* effect = rowOf(effectId);
    m_nameLabel->setString(localText(effect->getText("title")));
    m_desLabel->setString(localText(effect->getText("description"), {effect->getText("k2")}));
    Sprite* picture = CCLoadSprite::createSprite(pictureOf(effectId));
    CCCommonUtils::setSpriteGray(picture, !isAtWork);
    m_picNode->addChild(picture);
    return true;
}

bool TerritoryFunctionCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameLabel, m_desLabel, m_picNode);
}

// The list

TerritoryFunctionView* TerritoryFunctionView::create(int territoryState)
{
    return createWith<TerritoryFunctionView>(&TerritoryFunctionView::init, territoryState);
}

bool TerritoryFunctionView::init(int territoryState)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({504});
    loadLayout(this, "TerritoryFunctionView");
    setTitleName(localText("115371"));
    m_descriptionText->setString(localText("115372"));
    fitToWindow();

    const auto state = static_cast<AAreaState>(territoryState);
    // Just these two states count as not yet standing; any other number colours the bonuses.
    const bool isAtWork = state != AAreaState::building && state != AAreaState::unfinished;
    const float rowHeight = byScreen(160, 265);
    ScrollView* list = scrollIn(m_infoList);
    float height = 0;
    for (const ValueDict* effect : rowsOf("territory_effect"))
    {
        Node* row = TerritoryFunctionCell::create(effect->getText("id"), isAtWork);
        row->setPosition(0, height); // the first one lies at the bottom
        list->addChild(row);
        // With rows of 160, four records lie at 0, 160, 320 and 480, and the list ends up 640
        // high.
        height += rowHeight;
    }
    showFromTop(list, height);
    return true;
}

void TerritoryFunctionView::fitToWindow()
{
    const auto whole = [](float length) { return std::trunc(length); };
    const float added = stretchBG(m_viewBg);
    const float text = whole(m_descriptionText->getShownSize().height);
    m_descriptionText->moveBy(0, -whole(text / 2));
    if (isHD())
    {
        constexpr float usualText = 49;
        // The list moves down by `more` and grows by as much, so its upper edge shifts just by 49
        // less the text's height, as m_viewBg2 does. A text of 79 brings both down by 30.
        const float more = whole(Director::shared()->getWinSize().height - 2048);
        m_infoList->growBy(0, usualText - text + more);
        m_infoList->moveBy(0, -more);
        m_viewBg2->moveBy(0, usualText - text);
        return;
    }
    // Here too the stretch cancels out at the upper edge: down by added + 20, higher by added -
    // text + 60, which leaves a shift of about 40 - text.
    m_infoList->moveBy(0, -(added + 20));
    const Size list = m_infoList->getContentSize();
    m_infoList->setContentSize({whole(list.width), whole(list.height) + added - text + 60});
    // Has to come last, since it reads the position and height that the list has just been given.
    m_viewBg2->setPositionY(m_infoList->getPositionY() + m_infoList->getContentSize().height + 20);
}

bool TerritoryFunctionView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_viewBg, m_descriptionText, m_viewBg2);
}
