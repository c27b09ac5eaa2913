#pragma once

#include "engine/base/RefObject.h"
#include "model/EquipmentInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** The equipment: kinds, pieces, forging and wearing. A kind has an id, a piece a uuid. */
class EquipmentController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* createEnd = "equip.create.end";
    static constexpr const char* createFailed = "equip.create.failed"; // refused or lost
    static constexpr const char* showEquipTips = "showEquipTips";
    static constexpr const char* closeView = "equip.close.view";
    static constexpr const char* bagShowDes =
        "equip.bag.show.des"; // "item|count;item|count"; none for a sale
    static constexpr const char* breakFailed = "equip.break.failed";          // or a sale: refused or lost
    static constexpr const char* powerEffectShow = "equip.power.effect.show"; // the change, a double
    static constexpr const char* materialCreateEnd = "msg.mate.crt.end";
    static constexpr const char* scrollInfoLoaded = "EquipSiteViewSetScroll";

    static EquipmentController* getInstance();
    static void purgeData();

    // What the player has
    void retInitData(ValueDict* data);
    void retInitConf(ValueDict* config);
    /** Into the bag. */
    void addEquip(ValueArray* pieces);
    /** An empty record for an unknown id. */
    const EquipmentInfo& getKind(int id) const;
    /** The piece's own record where it has one, else its kind's; empty when the player does not own it. */
    const EquipmentInfo& getPiece(const std::string& uuid) const;
    void MakeEffectValue();
    /** After the old piece has gone into the bag and the new one is worn; either may be "". */
    void showPowerChangeEff(const std::string& oldUuid, const std::string& newUuid);

    // Pieces of the bag
    /** The best first. */
    std::vector<std::string> FindEquipmentsByType(int site) const;
    /** Those that can be the base of a forging, the least first. */
    std::vector<std::string> FindEquipmentsByLv(int level1, int level2) const;
    bool IsHaveEquipByLv(int level1, int level2) const;
    bool IsExsitEquipBySite(int site) const;
    bool IsExsitRealEquipBySite(int site) const;
    /** Of what is worn; "" for none. */
    std::string FindOnEquipBySite(int site) const;

    // Forging. Of site and material, one may be -1 for any.
    std::vector<int> SelEquipmentsByType(int site, int mateId) const;
    /** Sets `canMake` of these kinds, and tells whether any can be forged. */
    bool CheckSelEquipMate(int site, int mateId);
    /** The chance of each colour in percent. The base is a piece of the bag, or a kind, or "". */
    std::vector<float> MakeEquipmentPro(const std::string& base, const std::string& other,
                                        const std::vector<int>& tools, bool baseIsUuid) const;
    /** Whether a first piece can be forged for the site, or for any with -1. */
    bool isShowEquipTips(int site);
    std::string GetColorStr(int color) const;
    std::string GetMateNameById(int mateId) const;

    // Requests. Each start answers whether it was sent.
    bool startCreateEquipment(const std::string& uuid, const std::string& itemId,
                              const std::vector<int>& tools, int gold);
    /** Whether the popup on top is one of the forge's. */
    static bool isForgeShown();
    /** Fetches what the forge has finished. */
    void startFinishCrtEquip(const std::string& queueUuid);
    bool startDesEquipment(const std::string& uuid);
    bool startSellLongEquipment(const std::string& uuid);
    bool startPutOnEquipment(const std::string& uuid, const std::string& replacedUuid);
    bool startTakeOffEquipment(const std::string& uuid);
    /** Kind 1 merges four pieces, any other makes a material. */
    bool startMaterialCreate(int itemId, int kind);

    // Replies. They name no piece, so each comes with what its request was about.
    void retCreateEquipment(ValueDict* params, const std::string& uuid, const std::vector<int>& tools);
    void retFinishCrtEquip(ValueDict* params);
    void retDesEquipment(ValueDict* params, const std::string& uuid);
    void retSellLongEquipment(ValueDict* params, const std::string& uuid);
    void retPutOnEquipment(ValueDict* params, const std::string& uuid, const std::string& replacedUuid);
    void retTakeOffEquipment(ValueDict* params, const std::string& uuid);
    void retMaterialCreate(ValueDict* params);

    // What other players have forged, for the ticker
    void getScrollInfo();
    void getScrollInfoEnd(ValueDict* params);
    void insertScrollInfo(const std::string& line);
    void setScrollEquipSwitch(int setting);

    std::map<int, EquipmentInfo> m_equipInfos;
    std::map<std::string, EquipmentInfo> m_longEquipInfos; // crystal gear
    std::vector<int> m_forgeEquipIds;                      // each forgeable kind, in its best colour
    std::map<std::string, int> m_bagEquips;                // kinds by uuid, as the next
    std::map<std::string, int> m_wornEquips;
    std::map<int, float> m_effectValues; // of what is worn
    std::map<int, float> m_upColorPro;   // the chance of a colour above all that go into a forging
    std::map<int, float> m_rankBonus;
    std::map<int, int> m_levelWeight; // how many materials a base piece of a level counts for
    std::string m_curCreateCost;      // of the forging that runs

private:
    EquipmentController();
    template <class Fits>
    std::vector<std::string> findInBag(const Fits& fits) const;
    bool wantsFirstPiece(int site);
};

// The orders of the lists: whether the first goes before the second.
bool compareSelMember(int id1, int id2);
bool compareTakeMember(const std::string& uuid1, const std::string& uuid2);
bool compareEquipMember(const std::string& uuid1, const std::string& uuid2);
