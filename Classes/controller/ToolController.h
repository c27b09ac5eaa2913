#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ToolInfo.h"

#include <map>
#include <string>
#include <vector>

class VoidCallback;

/** The items: the catalogue, the player's stock, buying, using, making and the city skins. */
class ToolController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* refreshToolData = "msg_refreash_tool_data";
    static constexpr const char* toolChange = "msg.tool.change";
    static constexpr const char* makeToolEnd = "mateTool.create.end";
    static constexpr const char* statusTimeChange = "msg.item.status.time.change";

    static ToolController* getInstance();
    static void purgeData();

    // Catalogue and stock
    void initToolData(ValueDict* data);
    void initToolReward(ValueDict* data);
    /** Null when there are none. */
    std::vector<ToolRewardInfo>* findToolRewards(int itemId);
    /** An unknown id gets an empty record: test with `m_toolInfos` first. */
    ToolInfo& getToolInfoById(int itemId);
    /** `count` is the new total. */
    void addTool(int itemId, int count, const std::string& uuid);
    void pushAddTool(ValueDict* params);
    void pushDelTool(ValueDict* params);
    int getTotalCountInBag();
    int getSPDItem(int kind);
    int getMateCntByType(int firstId);
    void addToNewGoodsList(int itemId);
    void removeFromNewGoodsList(int itemId);
    bool isNewVersionGoods(const std::string& version);

    // Using
    bool useTool(int itemId, int count = 1, bool send = true, bool skipOverlapCheck = false,
                 bool replace = false);
    /** True when it asks the player first. */
    bool checkUseStateTool(int itemId, VoidCallback* onConfirm);
    void onOkUse();
    bool useItemChnageName(int itemId, const std::string& name);
    bool useItemChnagePic(int itemId, const std::string& pic);
    void retUseTool(ValueDict* params, const std::string& dragonUuid);

    // Buying. False when the gold does not suffice.
    bool buyTool(int itemId, int count, VoidCallback* onDone = nullptr, float price = 0, bool quiet = false,
                 bool batch = false, const std::string& from = "");
    bool buyHotTool(int itemId, int count, VoidCallback* onDone = nullptr, float price = 0,
                    const std::string& from = "");
    bool buyLongJingEquip(int itemId, int count, VoidCallback* onDone = nullptr, float price = 0,
                          bool quiet = false, bool batch = false, const std::string& from = "");
    void retBuyTool(ValueDict* params, bool quiet, int count);
    void retBuyLongJingEquip(ValueDict* params, bool quiet, int count);
    void retHotItems(ValueDict* params);
    void flyToolReward(int itemId);

    // The travelling merchant
    void initMerchanteInfo(ValueDict* info);
    void retMerchantItems(ValueDict* params);
    void saveMerchanteIndex();
    static bool sortMerchantItemsByOder(const MerchantToolInfo& a, const MerchantToolInfo& b);
    void buyMerchantTool(const std::string& itemId, int itemNum, int price, int priceType,
                         VoidCallback* onDone, int num);
    void retBuyMerchantTool(ValueDict* params);
    virtual bool getMerchante_animation();
    virtual void setMerchante_animation(bool playing);
    virtual int getMerchante_state();
    virtual void setMerchante_state(int state);
    virtual int getMerchanteCostTip();

    // Making materials
    bool startMakeTool(int itemId);
    bool cancelMakeTool(int index);
    bool addMakeToolQueue(int num);
    bool getMakeTool(const std::string& queueUuid);
    void retMakeTool(ValueDict* params);
    void endCancelMakeTool(ValueDict* params);
    void endAddMakeToolQueue(ValueDict* params);
    void retGetMakeTool(ValueDict* params);

    // City skins
    void checkMaincityCustom();
    void setMaincityCustom(RefObject* packName);
    void resetMaincityCustom(float seconds);
    void cancelCustomSkin();
    bool canChangeSkin();
    /** Empty when there is none. */
    virtual std::string getMaincitySkin();
    virtual std::string getCustomSkinOffPt();

    std::map<int, ToolInfo> m_toolInfos;                  // by item id
    std::map<int, CCSafeObject<ValueDict>> m_statusItems; // the running ones by "type2"
    std::map<int, CCSafeObject<ValueArray>> m_statusItemLists;
    std::map<int, ToolCustomSkin> m_customSkins; // by status id
    std::map<std::string, std::string> m_customSkinConfig;
    bool m_customSkinApplied = false;
    std::vector<MerchantToolInfo> m_merchantItems;
    MerchantToolInfo m_merchantBestItem;
    int m_merchantGoldCost = 0;
    double m_merchantRefreshTime = 0;
    int m_merchantBuyIndex = 0; // from 1; 0 is none

    /** When the next day begins, in world seconds. */
    double m_nextDayTime = 0;
    bool m_isExchange = false;
};
