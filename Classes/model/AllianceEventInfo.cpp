/*
 * Turns an entry of the alliance's news into a readable line. parse() just stores the type and the
 * raw parameters; getContent() later finds the text for the type, checks the number of parameters
 * and puts them into the text. What each parameter means depends on the type.
 */
#include "model/AllianceEventInfo.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/Clamped.h"
#include "model/NameAndPortrait.h"

namespace
{
// Ties a type to its text and to the number of parameters that fills() may rely on.
struct Line
{
    int type;
    const char* text;
    int fewestParams;
    int mostParams;
};

// The lower bounds protect the fixed positions in fills(): an attack on a gatherer reads up to
// parameter 6 and so needs 7. A new type needs a row here and, unless its only fill is parameter
// 1, a case there.
constexpr Line lines[] = {
    {AllianceEventInfo::gathererAttacked, "115225", 7, 7},
    {AllianceEventInfo::cityAttacked, "115226", 6, 6},
    {AllianceEventInfo::research, "115227", 3, 3},
    {AllianceEventInfo::memberJoined, "115228", 2, 2},
    {AllianceEventInfo::memberLeft, "115229", 2, 2},
    {AllianceEventInfo::monsterDefeated, "133080", 6, 6},
    {AllianceEventInfo::buildingPlaced, "115402", 2, 3},
    {AllianceEventInfo::buildingToPlace, "115401", 2, 3},
};
// The longest list that fills() returns, that of an attacked gatherer.
constexpr size_t mostFills = 4;

// Takes exactly one character, so "12" and "" both fail.
bool isDigit(const std::string& text, char lowest, char highest)
{
    return text.size() == 1 && text[0] >= lowest && text[0] <= highest;
}
} // namespace

AllianceEventInfo* AllianceEventInfo::create()
{
    auto* made = new AllianceEventInfo();
    made->autorelease();
    return made;
}

void AllianceEventInfo::parse(ValueDict* data)
{
    // The server sends milliseconds: 90000 gives 90. The clamp keeps a huge value within an int.
    time = clamped<int>(integerOf(data->getDouble("ct") / 1000));
    // The full text still tells apart two entries of the same second.
    eventKey = data->getText("ct");
    type = data->getInt("t");
    ValueArray* params = data->getArray("p");
    m_params = params ? params : ValueArray::create();
}

std::string AllianceEventInfo::getContent()
{
    // An entry that was never parsed has no array yet, and the count below needs one.
    if (!m_params)
        m_params = ValueArray::create();
    if (type == announcement || type == message)
        return content;
    const Line* line = std::ranges::find(lines, type, &Line::type);
    if (line == std::end(lines))
        return "";
    const bool isWhole = m_params->count() >= line->fewestParams && m_params->count() <= line->mostParams;
    // With a wrong number of parameters the places in the text are filled with empty words, and
    // the positions are not read.
    return localText(line->text, isWhole ? fills() : Fills(mostFills));
}

AllianceEventInfo::Fills AllianceEventInfo::fills()
{
    const std::string member = m_params->getText(1);
    switch (type)
    {
    case gathererAttacked:
        return {member, CCCommonUtils::getResourceProductByType(m_params->getInt(2)), takePoint(3),
                player(5)};
    case cityAttacked:
        return {member, takePoint(2), player(4)};
    case research:
        return {member, CCCommonUtils::getNameById(m_params->getText(2))};
    case monsterDefeated:
        return {member, CCCommonUtils::getNameById(m_params->getText(5))};
    case buildingPlaced:
    case buildingToPlace:
        return {m_params->getText(0), building()};
    default:
        return {member};
    }
}

// Reads two neighbouring parameters: "310" and "42" give the text "310,42" and set pointX and
// pointY, which keep their old values until getContent() gets here.
std::string AllianceEventInfo::takePoint(int first)
{
    pointX = m_params->getInt(first);
    pointY = m_params->getInt(first + 1);
    return m_params->getText(first) + "," + m_params->getText(first + 1);
}

/** From his alliance's tag, which may be empty, and his name. */
std::string AllianceEventInfo::player(int first) const
{
    return nameWithAlliance(m_params->getText(first), m_params->getText(first + 1));
}

std::string AllianceEventInfo::building() const
{
    using Territory = AllianceTerritoryInfo;
    const int kind = m_params->getInt(1);
    // The short form has no third parameter to read, and only a warehouse can be named without it.
    if (m_params->count() == 2)
        return kind == Territory::warehouse ? Territory::getWarehouseName() : "";

    // Who has no name of the alliance's comes with its number, a mine with its resource.
    const std::string name = m_params->getText(2);
    // Means something only if the name is a single digit, which each use below checks first. A
    // fortress sent as "3" gets the standard name of number 3, any longer name is shown as it is.
    const int number = m_params->getInt(2);
    switch (kind)
    {
    case Territory::fortress:
        return isDigit(name, '1', '5') ? Territory::getFortressName(number) : name;
    case Territory::turret:
        return isDigit(name, '1', '5') ? Territory::getTurretName(number) : name;
    case Territory::superMine:
        return isDigit(name, '0', '3') ? Territory::getSuperMineName(number) : "";
    case Territory::flag:
        return Territory::getBannerName();
    default:
        return "";
    }
}
