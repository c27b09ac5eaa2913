/*
 * Turns the XML text of the titans game into settings and a chain of titans that can be looked up
 * by level. Of the root's elements the first holds the settings and the second the titans. Reading
 * starts again from the default values, fills in what the text has and sorts the titans; the
 * getters rely on that order.
 */
#include "view/titans/QBTitansConfig.h"

#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/CCSAXRapidParser.h"

#include <algorithm>
#include <rapidxml/rapidxml.hpp>

namespace
{
using Element = rapidxml::xml_node<char>;

/** The elements in it; none of a missing one. */
std::vector<const Element*> elementsIn(const Element* parent)
{
    std::vector<const Element*> found;
    for (const Element* node = parent ? parent->first_node() : nullptr; node; node = node->next_sibling())
        if (node->type() == rapidxml::node_element)
            found.push_back(node);
    return found;
}

const Element* childOf(const Element* parent, const char* name)
{
    return parent ? parent->first_node(name) : nullptr;
}

int firstAttribute(const Element* element)
{
    // The attribute is taken by its place, not its name, so the level or threshold has to stay the
    // first one in its element.
    const auto* attribute = element->first_attribute();
    return attribute ? wholeOf(attribute->value()) : 0;
}

void readInt(const Element* parent, const char* name, int& field)
{
    // A missing element leaves the field alone, which is how the defaults survive.
    if (const Element* child = childOf(parent, name))
        field = wholeOf(child->value());
}
} // namespace

void QBTitansConfigVO::setFPS(const std::string& code)
{
    if (code.empty())
        return;
    if (code.size() <= 3)
    {
        LOG_WARN("a titan's frame rates are malformed: %s", code.c_str());
        return;
    }
    int pairs = wholeOf(code);
    for (int* rate : {&fpsNormal, &fpsHit, &fpsThird})
    {
        // A pair outside 1 to 59 keeps the rate as it was: 1016 gives 16 and 10, then 0 is left
        // over and fpsThird stays 12.
        const int pair = pairs % 100;
        if (pair >= 1 && pair <= 59)
            *rate = pair;
        pairs /= 100;
    }
}

bool QBTitansConfig::read(std::string text)
{
    rapidxml::xml_document<> document;
    if (text.empty() || !CCSAXRapidParser::parseTree(text, document))
        return false;
    // Only after the text has been parsed, so that a failed read keeps the former rules.
    clear();
    const std::vector<const Element*> parts = elementsIn(document.first_node());
    const Element* settings = parts.empty() ? nullptr : parts[0];
    readInt(settings, "money", m_money);
    if (const Element* modulus = childOf(settings, "friendHitModulus"))
        m_friendHitModulus = static_cast<float>(realOf(modulus->value()));
    readInt(settings, "manuallyHitModulus", m_manuallyHitModulus);
    const Element* energy = childOf(settings, "energy");
    readInt(energy, "max", m_energyMax);
    readInt(energy, "vipAdd", m_energyVipAdd);
    readInt(energy, "regain", m_energyRegain);
    readInt(energy, "consume", m_energyConsume);
    for (const Element* attack : elementsIn(childOf(settings, "castleAttack")))
        m_castleAttack.push_back(wholeOf(attack->value()));
    for (const Element* band : elementsIn(childOf(settings, "friendlinessModulus")))
    {
        // Kept in hundredths, 1.5 as 150. Both lists grow together: the same index means the same
        // band.
        m_friendlinessModuli.push_back(static_cast<int>(realOf(band->value()) * 100));
        m_friendlinessThresholds.push_back(firstAttribute(band));
    }

    for (const Element* entry : elementsIn(parts.size() > 1 ? parts[1] : nullptr))
    {
        QBTitansConfigVO titan;
        titan.level = firstAttribute(entry);
        readInt(entry, "animId", titan.animId);
        readInt(entry, "hp", titan.hp);
        readInt(entry, "money", titan.money);
        if (const Element* rates = childOf(entry, "fps"))
            titan.setFPS(rates->value());
        m_levels.push_back(titan);
    }
    // getLevelVO() takes level n from index n - 1, so the levels must run from 1 without gaps or
    // repeats.
    std::ranges::sort(m_levels, {}, &QBTitansConfigVO::level);
    return true;
}

const QBTitansConfigVO* QBTitansConfig::getLevelVO(int level) const
{
    return level >= 1 && level <= getLevelCount() ? &m_levels[level - 1] : nullptr;
}

int QBTitansConfig::getCastleAttack(int castleLevel) const
{
    if (m_castleAttack.empty())
        return 0;
    return m_castleAttack[std::clamp(castleLevel, 1, static_cast<int>(m_castleAttack.size())) - 1];
}

float QBTitansConfig::getFriendlinessModulus(int friendliness) const
{
    if (m_friendlinessModuli.empty())
        return 1;
    // The first threshold in the file's order that is not below the friendliness. With 10, 20 and
    // 30, a friendliness of 15 gives index 1; 31 finds none, and the index 3 is cut to 2, the last
    // band.
    const auto band = std::ranges::find_if(m_friendlinessThresholds,
                                           [=](int threshold) { return threshold >= friendliness; });
    const auto index =
        std::min<size_t>(band - m_friendlinessThresholds.begin(), m_friendlinessModuli.size() - 1);
    return static_cast<float>(m_friendlinessModuli[index]) * 0.01f;
}
