#pragma once

#include <string>

class ValueDict;

/** A medal, with how far its owner has come. */
class MedalInfo
{
public:
    // From its row of the table; `obtained` and `level` stay.
    void initData(ValueDict* attributes) { setXmlData(attributes); }
    void initData(const std::string& medalId) { setXmlData(medalId); }
    void setXmlData(ValueDict* attributes);
    void setXmlData(const std::string& medalId);

    int id = 0; // 0 when the table lacks it
    std::string name;
    std::string iconMain;
    std::string iconBase;
    std::string achievement;
    bool obtained = false;
    int level = 0;
    int colorType = 0; // of its particles
};
