/*
 * Shows one piece with its properties and sends the order to put it on or take it off. setData
 * picks one of three listings: the piece is worn and its properties would be lost, nothing is worn
 * and they would be gained, or another piece is worn and the two are compared. Which case holds
 * follows from the global g_onEquipUuid, which has to be set before the popup is created and is
 * read again when the button is pressed. The listings end in addLine, which stacks the lines
 * downwards.
 */
#include "view/popup/equipment/EquipConfrimView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/equipment/EquipNewUseCell.h"
#include "view/popup/equipment/PieceLook.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int listedProperties = 4;

struct Property
{
    std::string name; // a text id
    float value;
};

// Reads the slots 1 to 4 and stops at the first that is absent from showMap: with slots 1, 2 and 4
// filled, only 1 and 2 are returned. A slot without a number counts as 0.
std::vector<Property> propertiesOf(const EquipmentInfo& piece)
{
    std::vector<Property> properties;
    for (int i = 1; i <= listedProperties && piece.showMap.contains(i); ++i)
    {
        const auto value = piece.numMap.find(i);
        properties.push_back({piece.showMap.at(i), value == piece.numMap.end() ? 0 : value->second});
    }
    return properties;
}

std::string percent(float value)
{
    return std::string(CC_ITOA_MONEY(value)) + "%";
}
} // namespace

EquipConfrimView* EquipConfrimView::create(const std::string& uuid)
{
    return createWith<EquipConfrimView>(&EquipConfrimView::init, uuid);
}

bool EquipConfrimView::init(const std::string& uuid)
{
    useSheets(this, {11});
    PopupBaseView::init();
    loadLayout(this, "EquipConfrimView", Director::shared()->getWinSize());
    setData(uuid);
    closeBeside(this, m_touchNode);
    return true;
}

bool EquipConfrimView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_okBtn, m_mainNode, m_bg, m_touchNode, m_nameLabel, m_infoList, m_lvLabel, m_msgLabel,
                 m_picNode);
}

ControlHandler EquipConfrimView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onOKClick", &EquipConfrimView::onOKClick);
}

bool EquipConfrimView::isWorn() const
{
    // An empty g_onEquipUuid means that nothing is worn, so it must not match an empty m_uuid.
    return !g_onEquipUuid.empty() && m_uuid == g_onEquipUuid;
}

void EquipConfrimView::setData(const std::string& uuid)
{
    constexpr int iconSize = 100;
    m_uuid = uuid;
    const auto* equipment = EquipmentController::getInstance();
    // Goes from the uuid to the kind by its id, so texts and properties come from the kind and not
    // from the single piece.
    const auto kindOf = [&](const std::string& piece) -> const EquipmentInfo&
    { return equipment->getKind(equipment->getPiece(piece).id); };
    const EquipmentInfo& piece = kindOf(uuid);
    m_nameLabel->setString(localText(piece.name));
    m_lvLabel->setString(levelOf(piece));
    m_msgLabel->setString(localText(piece.description));
    addPiece(m_picNode, piece, iconSize, iconSize);
    CCCommonUtils::setButtonTitle(m_okBtn, localText(isWorn() ? "119003" : "119002"));
    if (isWorn())
        listProperties(piece, " -", false);
    else if (g_onEquipUuid.empty())
        listProperties(piece, " +", true);
    else
        listChanges(kindOf(g_onEquipUuid), piece);
}

void EquipConfrimView::addLine(const std::string& property, const std::string& change, bool isGain)
{
    constexpr float lineHeight = 30;
    EquipMsgCell* line = EquipMsgCell::create(property, change, isGain);
    // The count is taken before the line is added, so lines land at 0, -30, -60 and so on.
    line->setPosition(0, -lineHeight * static_cast<float>(m_infoList->getChildrenCount()));
    m_infoList->addChild(line);
}

void EquipConfrimView::listProperties(const EquipmentInfo& piece, const std::string& sign, bool isGain)
{
    for (const Property& property : propertiesOf(piece))
        addLine(localText(property.name), sign + percent(property.value), isGain);
}

/** What the worn piece has, then what only the new one has. */
void EquipConfrimView::listChanges(const EquipmentInfo& worn, const EquipmentInfo& piece)
{
    // Worn A 5 and B 3 against new A 8 and C 2: A changes by +3%, B by -3% in red, and C goes from
    // +0% up by +2%.
    std::map<std::string, float> gains;
    for (const Property& property : propertiesOf(piece))
        gains[property.name] = property.value;
    // Stays whole while gains loses the properties the worn piece has, so what is left in gains at
    // the end belongs to the new piece alone.
    const std::map<std::string, float> wanted = gains;
    for (const Property& property : propertiesOf(worn))
    {
        const std::string now = localText(property.name) + " +" + percent(property.value);
        const auto found = wanted.find(property.name);
        gains.erase(property.name);
        if (found == wanted.end())
        {
            addLine(now, "-" + percent(property.value), false);
            continue;
        }
        const float change = found->second - property.value;
        // A negative number brings its own minus, and no change at all counts as a gain.
        addLine(now, (change >= 0 ? "+" : "") + percent(change), change >= 0);
    }
    for (const auto& [name, value] : gains)
        addLine(localText(name) + " +" + CC_ITOA_1(0) + "%", "+" + percent(value), true);
}

void EquipConfrimView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // m_uuid is still needed after closeSelf, which may drop the last reference to this popup.
    const KeepAlive keepAlive(this);
    closeSelf();
    if (isWorn())
        EquipmentController::getInstance()->startTakeOffEquipment(g_onEquipUuid);
    else
        EquipmentController::getInstance()->startPutOnEquipment(m_uuid, g_onEquipUuid);
}

// A line

EquipMsgCell* EquipMsgCell::create(const std::string& property, const std::string& change, bool isGain)
{
    return createWith<EquipMsgCell>(&EquipMsgCell::init, property, change, isGain);
}

bool EquipMsgCell::init(const std::string& property, const std::string& change, bool isGain)
{
    CCBLoadFile("EquipMsgCell", this, this);
    m_msg1Label->setString(property);
    m_msg2Label->setString(change);
    if (!isGain)
        m_msg2Label->setColor({255, 0, 0});
    return true;
}

bool EquipMsgCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_msg1Label, m_msg2Label);
}
