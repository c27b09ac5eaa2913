#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>

class ValueDict;

/** An item of the catalogue with what the player owns of it. */
class ToolInfo : public RefObject
{
public:
    enum Type
    {
        speedUp = 2,
        resource = 3,
        status = 4, // a lasting effect: the first parameter is its id
        chest = 5,
        material = 7,
        crystalGear = 9
    };
    /** Of lasting effects. */
    enum Type2
    {
        peaceStatus = 1, // not while an army is under way
        gatheringStatus = 8,
        freeBuffStatus = 20,
        citySkinStatus = 100,
        soldierLookStatus = 101
    };

    ToolInfo() = default;
    /** From a row of the goods table. */
    explicit ToolInfo(ValueDict* row);
    /** What the player owns of it. Only a count that grows after the log-in makes the item new in the bag. */
    void SetInfoFromServer(ValueDict* data, bool isInit);

    virtual int getCNT() { return m_count; }
    virtual void setCNT(int count);
    virtual std::string getPara() const { return m_para; }
    /** The version of the app from which on the item works; "" for all. */
    virtual std::string getVersion() const { return m_version; }
    /** Localized; a resource item tells its amount. */
    virtual std::string getName();
    /** The event that the item belongs to, or "". */
    std::string getActId();
    /** For scripts and the shell. */
    ValueDict* toDic();

    // From the table
    int itemId = 0;
    std::string icon;
    std::string des; // a text id; crystal gear has its description itself here
    int page = 0;    // of the bag, from 1
    int type = 0;
    int type2 = 0;
    int use = 0;
    int orderNum = 0; // in the bag
    int color = 0;    // the quality, 0 to 5
    float price = 0;  // in gold
    float priceAll = 0;
    float priceCrystal = 0;
    int lv = 0;
    int limitLv = 0; // of the main city
    int onsale = 0;
    std::string sales;
    int useall = 0;
    int priceHot = 0;
    int isShow = 0;
    bool isGift = true; // can be given away by mail
    int make[3] = {0, 0, 0};
    int pages = 0; // of the store
    int storeOrder = 0;
    int allianceOrder = 0;
    int pageHot = 0;
    std::string propertyId; // of crystal gear: the row with its properties

    // The player's
    std::string uuid;
    std::map<int, std::string> paras; // from 1; the table's until the server sends others
    std::string para1;
    std::string para2;
    std::string para3;

    // The shops' offers of the moment
    int allianceStock = 0;
    int hotPrice = 0;
    int hotStock = 0;
    bool isHot = false;

private:
    void describeCrystalGear();

    int m_count = 0;
    std::string m_para;
    std::string m_version;
    std::string m_name; // a text id
};

/** What a chest gives. */
class ToolRewardInfo : public RefObject
{
public:
    ToolRewardInfo() = default;
    explicit ToolRewardInfo(ValueDict* row);

    int type = 0;
    int itemId = 0; // only of an item
    int num = 0;
};

/** An offer of the travelling merchant. */
class MerchantToolInfo : public RefObject
{
public:
    enum Type
    {
        resource = 0,
        item = 1,
        equipment = 2
    };

    MerchantToolInfo() = default;
    explicit MerchantToolInfo(ValueDict* data);
    virtual void SetInfoFromServer(ValueDict* data);

    int itemId = 0;  // up to 8 a kind of resource
    int num = 0;     // how often it can still be bought
    int itemNum = 0; // what one purchase gives
    int price = 0;
    int priceType = 0; // the kind of resource, above 9 the item that is paid with
    int price_hot = 0; // the price without the merchant
    int order = 0;
    int color = 0;
    int type = item;
};

/** Where the packs of a city skin are, and how their pictures stand. */
class ToolCustomSkin
{
public:
    std::string cityMd5;
    std::string citySkin;
    std::string worldMd5;
    std::string worldSkin;
    std::string inCityPt;
    std::string outCityPt;
};
