#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ToolInfo.h"

#include <map>
#include <string>
#include <vector>

class CommandBase;
class Node;
class VoidCallback;

/** The items: the catalogue, the player's stock, buying, using, making and the city skins. */
class ToolController : public RefObject
{
public:
    // Notices. The first two have the item's id, or nothing when it may be any.
    static constexpr const char* refreshToolData = "msg_refreash_tool_data";
    static constexpr const char* toolChange = "msg.tool.change";
    /** The item's id: its purchase succeeded, was refused or got no reply, and may be tried again. */
    static constexpr const char* purchaseEnd = "msg.tool.buy.end";
    static constexpr const char* hotItemsLoaded = "msg.tool.hotget.return";
    static constexpr const char* makeToolEnd = "mateTool.create.end";
    static constexpr const char* workshopPlaceAdded = "updateLockCell"; // the reply's data
    static constexpr const char* workshopGoesOn = "addFunBuildState";
    static constexpr const char* statusTimeChange = "msg.item.status.time.change";

    static ToolController* getInstance();
    /** The next `getInstance()` reads the tables anew. */
    static void purgeData();
    ~ToolController() override;

    // Catalogue and stock
    void initToolData(ValueDict* data);
    void initToolReward(ValueDict* data);
    /** Null when there are none. */
    std::vector<ToolRewardInfo>* findToolRewards(int itemId);
    /** An unknown id gets an empty record: test with `m_toolInfos` first. */
    ToolInfo& getToolInfoById(int itemId);
    /** `count` is the new total. */
    void addTool(int itemId, int count, const std::string& uuid);
    /** What a refused request had used up. */
    void giveBack(int itemId, int count);
    void pushAddTool(ValueDict* params);
    void pushDelTool(ValueDict* params);
    int getTotalCountInBag();
    /** The speed-up to offer for a kind of work, or -1. */
    int getSPDItem(int kind);
    /** Of a material in all its qualities, whose ids follow each other. */
    int getMateCntByType(int firstId);
    void addToNewGoodsList(int itemId);
    void removeFromNewGoodsList(int itemId);
    /** Whether the item needs a newer app; the player is told then. */
    bool isNewVersionGoods(const std::string& version);

    // Using
    /** Tells the player why not. */
    bool canUseNow(int itemId);
    /** False when it can't be used now, or the player is asked first. Without `send` it is used up here. */
    bool useTool(int itemId, int count = 1, bool send = true, bool skipOverlapCheck = false,
                 bool replace = false);
    /** True when it asks the player first; a yes that buys the item, too, names its price. */
    bool checkUseStateTool(int itemId, VoidCallback* onConfirm, int price = 0);
    void onOkUse();
    bool useItemChnageName(int itemId, const std::string& name);
    bool useItemChnagePic(int itemId, const std::string& pic);
    void retUseTool(ValueDict* params, const std::string& dragonUuid);
    /** Only the lasting effects of an item that acted without leaving the bag. */
    void takeStatuses(int itemId, const ValueDict* effects);

    // Composing
    /** One whole more, and its parts fewer. */
    void takeComposed(int partId);

    // Buying. False when the gold does not suffice.
    bool buyTool(int itemId, int count, VoidCallback* onDone = nullptr, float price = 0, bool quiet = false,
                 bool batch = false, const std::string& from = "");
    bool buyHotTool(int itemId, int count, VoidCallback* onDone = nullptr, float price = 0,
                    const std::string& from = "");
    bool buyLongJingEquip(int itemId, int count, VoidCallback* onDone = nullptr, float price = 0,
                          bool quiet = false, bool batch = false, const std::string& from = "");
    void retBuyTool(ValueDict* params, bool quiet, int count, VoidCallback* onDone);
    void retBuyLongJingEquip(ValueDict* params, bool quiet, int count, VoidCallback* onDone);
    void retHotItems(ValueDict* params);
    void endPurchase(int itemId);
    void flyToolReward(int itemId);
    void aniComplete(Node* node);
    void removeLayerColor(RefObject* layer);

    // The travelling merchant
    void initMerchanteInfo(ValueDict* info);
    void retMerchantItems(ValueDict* params);
    void saveMerchanteIndex();
    static bool sortMerchantItemsByOder(const MerchantToolInfo& a, const MerchantToolInfo& b);
    void buyMerchantTool(const std::string& itemId, int itemNum, int price, int priceType,
                         VoidCallback* onDone, int num);
    void retBuyMerchantTool(ValueDict* params, VoidCallback* onDone);
    /** The offers, and what a refresh has cost. */
    void takeMerchantList(ValueDict* params);
    /** What was paid, and what was got. */
    void takeMerchantPurchase(ValueDict* params, VoidCallback* onDone);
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
    /** The greatest first number of "make" comes first. */
    static bool sortMakeTool(int a, int b);

    // City skins
    void checkMaincityCustom();
    void setMaincityCustom(RefObject* packName);
    void resetMaincityCustom(float seconds);
    void cancelCustomSkin();
    bool canChangeSkin();
    /** Empty when there is none. */
    virtual std::string getMaincitySkin();
    virtual std::string getCustomSkinOffPt();

    std::map<int, ToolInfo> m_toolInfos; // by item id

    // Item ids, each list in the order in which it is shown
    using Ids = std::vector<int>;
    std::map<int, Ids> m_pageTools;  // of the bag, by page, 1 to 4
    Ids m_bagTools;                  // all of these
    std::map<int, Ids> m_typeTools;  // by "type"
    Ids m_materials;                 // for the forge
    Ids m_makeTools;                 // that can be made of others
    Ids m_allianceTools;             // of the alliance's shop
    std::map<int, Ids> m_storeTools; // by page of the store, 1 to 3; 0 for all others
    Ids m_hotTools;
    Ids m_newTools; // that the player got and has not seen yet
    /** The item whose description is open in the bag; 0 for none. */
    int m_currentUseItemId = 0;
    /** Status ids; those of a group exclude each other. */
    std::map<int, Ids> m_statusGroups;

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

private:
    ToolController();
    void loadStatuses();
    void addCustomSkin(const ValueDict* status);
    void loadTools();
    /** Before the first one with a greater value. */
    void insertOrdered(Ids& list, int id, int ToolInfo::*order);

    // Using
    std::string whyNotUsable(ToolInfo& tool);
    void sendUse(ToolInfo& tool, int count, bool replace);
    void useLost(RefObject* result);
    int getRunningStatus(int group);
    // What a used item did
    void showUsed(ToolInfo& tool, int count, const ValueDict* effects, bool onDragon);
    void takeStatusTimes(const ToolInfo& tool, const ValueDict* effects);
    void takeActiveStatus(int type2, const std::string& key, const std::string& time);

    // Buying
    void sendPurchase(CommandBase* purchase);
    void purchaseLost(RefObject* result);

    // The travelling merchant
    bool restoreMerchantOrder();
    void showMerchantGoods(const MerchantToolInfo& offer);

    bool m_merchantAnimation = false;
    int m_merchantState = 0;
    int m_merchantCostTip = 0;

    // City skins
    void planSkinEnd(double end);
    void applySkin();
    void forgetSkin();
    void skinStays(RefObject* result);

    std::string m_skinName;
    std::string m_skinOffset; // "x,y"

    std::map<int, std::vector<ToolRewardInfo>> m_toolRewards; // what chests hold
    int m_pendingUse = 0; // the status item about which the player is asked
    bool m_pendingReplace = false;
};
