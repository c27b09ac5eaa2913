#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/** A kind of equipment, or a piece of crystal gear with its own properties. */
class EquipmentInfo : public RefObject
{
public:
    static constexpr int crystalSite = 6;
    static constexpr int mostProperties = 5;

    EquipmentInfo() = default;
    explicit EquipmentInfo(ValueDict* row);
    /** Of crystal gear only: "effect@effect,value,name|...", as the server has rolled them. */
    void setLongProperty(const std::string& properties);
    /** The others are only good as a base for forging. */
    bool isReal() const { return show != "no"; }
    /** "Attack +2.00%"; empty when there is no such property. */
    std::string propertyLine(int property) const;

    int id = 0;
    int level = 0;
    int site = 0; // 0 to 5 on the lord, 6 crystal gear
    int color = 0;
    int son_equipment = 0;
    std::string name; // a text id, as `description`
    std::string description;
    std::string icon;
    std::string cost;
    int time = 0;
    bool canMake = false;
    int break_down = 0;
    int break_up = 0;
    std::string show; // "no" when it is no real piece
    int power = 0;
    std::string para1;
    std::string num1;
    std::string show1;
    std::map<int, std::string> showMap; // by property, from 1, as the next two
    std::map<int, float> numMap;
    std::map<int, std::vector<float>> paraMap;
    std::vector<std::string> materials;
    std::map<int, int> mateMap;
};
