#pragma once

#include "engine/base/RefObject.h"
#include "model/EquipmentInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** The equipment: kinds, pieces, forging and wearing. */
class EquipmentController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* createEnd = "equip.create.end";
    static constexpr const char* showEquipTips = "showEquipTips";
    static constexpr const char* closeView = "equip.close.view";
    static constexpr const char* bagShowDes = "equip.bag.show.des";           // "item|count;item|count"
    static constexpr const char* powerEffectShow = "equip.power.effect.show"; // the change, a double
    static constexpr const char* materialCreateEnd = "msg.mate.crt.end";

    static EquipmentController* getInstance();
    void retInitData(ValueDict* data);
    void retInitConf(ValueDict* config);
    void addEquip(ValueArray* pieces);
    /** Whether something can be forged or worn at the site, or at any for -1. */
    bool isShowEquipTips(int site);
    /** Fetches what the forge has finished. */
    void startFinishCrtEquip(const std::string& queueUuid);

    std::map<int, EquipmentInfo> m_equipInfos;
    std::map<std::string, EquipmentInfo> m_longEquipInfos; // crystal gear
    std::map<std::string, int> m_bagEquips;                // kinds by uuid, as the next
    std::map<std::string, int> m_wornEquips;
    std::map<int, float> m_effectValues; // of what is worn
    std::string m_curCreateCost;         // of the forging that runs
};
