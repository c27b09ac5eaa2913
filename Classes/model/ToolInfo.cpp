/*
 * Describes items. A `ToolInfo` takes its fixed data from a table row, then its count, uuid and
 * parameters from `SetInfoFromServer`; later changes of the count go through `setCNT`, which keeps
 * the controller's list of new goods in step. Crystal gear gets a description composed from a
 * second row in place of the table's text. `ToolRewardInfo` and `MerchantToolInfo` read the
 * smaller records of rewards and of a merchant's offers.
 */
#include "model/ToolInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

ToolInfo::ToolInfo(ValueDict* row)
{
    itemId = row->getInt("id");
    m_name = row->getText("name");
    icon = row->getText("icon");
    des = row->getText("description");
    page = row->getInt("page");
    use = row->getInt("use");
    orderNum = row->getInt("order_num");
    color = row->getInt("color");
    type = row->getInt("type");
    type2 = row->getInt("type2");
    price = static_cast<float>(row->getInt("price"));
    priceAll = static_cast<float>(row->getInt("price_all"));
    onsale = row->getInt("onsale");
    lv = row->getInt("lv");
    sales = row->getText("sales");
    limitLv = row->getInt("lv_limit");
    useall = row->getInt("useall");
    priceHot = row->getInt("price_hot");
    isShow = row->getInt("is_show");
    // Inverted: a 1 in the table gives false, another number true.
    isGift = row->getInt("is_gift") != 1;
    pages = row->getInt("pages");
    storeOrder = row->getInt("store_order");
    allianceOrder = row->getInt("alliance_order");
    pageHot = row->getInt("pagehot");
    m_version = row->getText("version");
    const std::vector<int> numbers = numbersOf(row->getText("make"), "|");
    // All or nothing: with fewer than three numbers, all three places become -1.
    for (int i = 0; i < 3; ++i)
        make[i] = numbers.size() > 2 ? numbers[i] : -1;
    m_para = row->getText("para");
    // Counted from 1, like the server's "para1", "para2" and so on, which overwrite the same keys
    // later: "a;7" gives "a" under 1 and "7" under 2.
    for (const std::string& part : CCCommonUtils::splitString(m_para, ";"))
        paras[static_cast<int>(paras.size()) + 1] = part;
    if (type == crystalGear)
    {
        priceCrystal = static_cast<float>(row->getInt("price_crystal"));
        // Without a "para" the item's own id names the row of properties.
        propertyId = row->getText("para", std::to_string(itemId));
        describeCrystalGear();
    }
}

/** A better quality shows more of the properties, and after each that there are others to find. */
void ToolInfo::describeCrystalGear()
{
    const ValueDict* properties = rowOf(propertyId);
    const auto names = CCCommonUtils::splitString(properties->getText("show1"), "|");
    const auto values = CCCommonUtils::splitString(properties->getText("num1"), "|");
    // Names and values belong together in pairs, so the shorter list sets the limit.
    const size_t known = std::min(names.size(), values.size());
    des.clear();
    for (size_t i = 0; i < 3; ++i)
    {
        // These are 0, 2 and 4. With color 3 the first two properties show, and the hint follows
        // only the first; with color 5 all three show, with hints after the first two.
        const int quality = static_cast<int>(i) * 2; // from which on the property shows
        if (i < known && (i == 0 || color > quality))
            des += localText(names[i]) + " +" + values[i] + (i < 2 ? "%\n" : "%");
        if (i < 2 && color >= quality + 2)
            des += localText("111655") + "???\n";
    }
}

void ToolInfo::SetInfoFromServer(ValueDict* data, bool isInit)
{
    // The first count is set directly, as `setCNT` would put the player's whole stock on the list
    // of new goods.
    if (isInit)
        m_count = data->getInt("count");
    else
        setCNT(data->getInt("count"));
    uuid = data->getText("uuid");
    data->read("para1", para1);
    data->read("para2", para2);
    data->read("para3", para3);
    // Ends at the first gap: if "para1" and "para3" are sent without "para2", only entry 1 is
    // replaced here.
    for (int i = 1; data->has("para" + std::to_string(i)); ++i)
        paras[i] = data->getText("para" + std::to_string(i));
}

void ToolInfo::setCNT(int count)
{
    // Must be compared before `m_count` changes, as only a rise makes the item new. A negative
    // count is stored as 0 and, like 0, takes the item off the list.
    if (count > m_count)
        ToolController::getInstance()->addToNewGoodsList(itemId);
    m_count = std::max(0, count);
    if (m_count == 0)
        ToolController::getInstance()->removeFromNewGoodsList(itemId);
}

std::string ToolInfo::getName()
{
    // Only digits make an amount: "1000" goes into the name of a resource, "a;7" or an empty text
    // does not.
    const bool isAmount = !m_para.empty() && m_para.find_first_not_of("0123456789") == std::string::npos;
    if (type == resource && isAmount)
        return localText(m_name, {CC_CMDITOA(wholeOf(m_para))});
    return localText(m_name);
}

std::string ToolInfo::getActId()
{
    const auto parts = CCCommonUtils::splitString(m_para, ";");
    // "a;57" gives "57"; another first part or another number of parts gives an empty text.
    return parts.size() == 2 && parts[0] == "a" ? parts[1] : "";
}

ValueDict* ToolInfo::toDic()
{
    ValueDict* item = ValueDict::create();
    item->set("itemId", std::to_string(itemId));
    item->set("cnt", std::to_string(m_count));
    item->set("name", m_name);
    item->set("des", des);
    return item;
}

ToolRewardInfo::ToolRewardInfo(ValueDict* row) : type(row->getInt("type"))
{
    constexpr int item = 7;
    const ValueDict* value = row->dict("value");
    // An item's "value" is a dictionary with id and number; for other types it is the number
    // itself, and the id stays 0.
    itemId = type == item ? value->getInt("id") : 0;
    num = type == item ? value->getInt("num") : row->getInt("value");
}

MerchantToolInfo::MerchantToolInfo(ValueDict* data)
{
    MerchantToolInfo::SetInfoFromServer(data);
}

void MerchantToolInfo::SetInfoFromServer(ValueDict* data)
{
    itemId = data->getInt("itemId");
    num = data->getInt("num");
    itemNum = data->getInt("itemNum");
    price = data->getInt("price");
    priceType = data->getInt("priceType");
    // Unlike the fields around it, this one and `type` keep their former value when they aren't
    // sent.
    data->read("price_hot", price_hot);
    color = data->getInt("color");
    data->read("type", type);
}
