#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>

class ValueDict;

/** An item of the catalogue with what the player owns of it. */
class ToolInfo : public RefObject
{
public:
    ToolInfo();
    explicit ToolInfo(ValueDict* row);
    void SetInfoFromServer(ValueDict* data, bool isInit);
    virtual int getCNT();
    virtual void setCNT(int count);
    virtual std::string getPara() const;
    virtual std::string getVersion() const;
    /** The localized name. */
    virtual std::string getName();
    std::string getActId();
    ValueDict* toDic();

    int itemId = 0;
    std::string uuid;
    std::string icon;
    std::string des; // a text id
    int page = 0;
    int type = 0;
    int type2 = 0;
    int use = 0;
    int orderNum = 0;
    int color = 0;
    float price = 0;
    float priceAll = 0;
    int lv = 0;
    int limitLv = 0;
    int allianceStock = 0;
    int onsale = 0;
    std::string sales;
    int useall = 0;
    int hotPrice = 0;
    int priceHot = 0;
    int hotStock = 0;
    bool isHot = false;
    bool isHot2 = false;
    int isShow = 0;
    bool isGift = true;
    int make[3] = {0, 0, 0};
    std::map<int, std::string> paras; // from 1
    std::string para1;
    std::string para2;
    std::string para3;
    int pages = 0;
    int storeOrder = 0;
    int allianceOrder = 0;
    int pageHot = 0;
    float priceCrystal = 0;
    std::string propertyId;
};

class ToolRewardInfo : public RefObject
{
public:
    ToolRewardInfo();
    explicit ToolRewardInfo(ValueDict* row);
    int type = 0;
    int itemId = 0;
    int num = 0;
};

/** An offer of the travelling merchant. */
class MerchantToolInfo : public RefObject
{
public:
    MerchantToolInfo();
    explicit MerchantToolInfo(ValueDict* data);
    virtual void SetInfoFromServer(ValueDict* data);
    int itemId = 0;
    int num = 0;
    int itemNum = 0;
    int price = 0;
    int priceType = 0;
    int price_hot = 0;
    int order = 0;
    int color = 0;
    int type = 1;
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
