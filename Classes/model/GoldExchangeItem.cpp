/*
 * Builds a gold pack or paid offer from one dictionary and writes it out again as a single line of
 * text for scripts. Most fields are copied as text, while times, flags and counts become numbers.
 * The publishing channel matters on both ways, since it decides whether a pack can be given to
 * another player.
 */
#include "model/GoldExchangeItem.h"

#include "controller/LuaController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

namespace
{
/** Whether the store lets a player pay for another. */
bool storeSellsGifts()
{
    // The names must match exactly, case included: "appstore" would not count.
    const std::string& channel = GlobalData::shared()->publishChannel;
    return channel == "market_global" || channel == "AppStore" || channel == "tstore" ||
           channel == "nstore" || channel == "amazon";
}

std::string flag(bool value)
{
    return value ? "1" : "0";
}
} // namespace

GoldExchangeItem::GoldExchangeItem(ValueDict* entry)
{
    id = entry->getText("id");
    type = entry->getText("type");
    gold_doller = entry->getText("gold_doller");
    dollar = entry->getText("dollar");
    name_doller = entry->getText("name_doller");
    gift = entry->getText("gift");
    item = entry->getText("item");
    percent = entry->getText("percent");
    price = entry->getText("price");
    popup_image = entry->getText("popup_image", "1");
    name = entry->getText("name");
    product_id = entry->getText("product_id");
    // Only 1 counts as a sale; 2 would not.
    sales = entry->getInt("sales") == 1;
    start = worldTimeIn(entry, "start");
    end = worldTimeIn(entry, "end");
    // A pack of type "3" has 0 here whatever its entry says.
    time = type == "3" ? 0 : entry->getInt("time");
    bought = entry->getBool("bought");
    popup = entry->getInt("popup");
    priceValue = entry->getInt("price");
    // Any text will do, even "0", but only in a store that sells gifts.
    canSendMail = !entry->getText("send_mail").empty() && storeSellsGifts();
    md5 = entry->getText("md5");
    equipment = entry->getText("equipment");
}

std::string GoldExchangeItem::toString()
{
    using std::to_string;
    // Without gifts the column stays empty but keeps its comma, so the number of columns is the
    // same in every store.
    const std::string asGift = storeSellsGifts() ? flag(canSendMail) : "";
    std::string text;
    // clang-format off
    for (const std::string& field : {id, type, gold_doller, dollar, name_doller, gift, item, percent, price, name,
                                     product_id, to_string(start), to_string(end), to_string(time), flag(bought),
                                     to_string(popup), to_string(priceValue), flag(saleBought), popup_image,
                                     equipment, asGift})
        text += field + ",";
    // clang-format on
    text += LuaController::getInstance()->getComtainsStr(id);
    LOG_INFO("%s", text.c_str());
    return text;
}
