/*
 * Turns a pack's price in dollars into the text that the player sees. getDollarText chooses the
 * way by sales channel: a fixed rate, the controller's table, or on Google what the store has
 * told, with plain dollars as the last resort. takeStorePrices keeps the store's texts in
 * UserDefaults and learns symbol and rate from one product, so that storePrice can work out those
 * the store left out. The table must be filled by initLocalPrices before getLocalPrice can use it.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "controller/PayController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"

#include <cmath>
#include <optional>

// What a pack costs in the player's own money.

namespace
{
/** Prices that no store tells are worked out from that of this product. */
constexpr const char* baseProduct = "gold_1";
// The learned rate is the store's price of gold_1 divided by this, so it has to remain that
// product's price in dollars.
constexpr double baseDollars = 4.99;

constexpr const char* symbolKey = "gp_price_symbole";
constexpr const char* rateKey = "gp_price_exchange_rate";
constexpr const char* symbolBehindKey = "gp_price_symbole_back";

bool paysInTaiwanDollars(const std::string& channel)
{
    return channel == "mycard" || channel == "gash";
}

std::string withDecimals(double number, int decimals)
{
    char text[64];
    snprintf(text, sizeof text, "%.*f", decimals, number);
    return text;
}

/** "" while the store has told nothing. */
std::string storePrice(const std::string& dollar, const std::string& productId)
{
    const UserDefaults* saved = UserDefaults::shared();
    if (std::string told = saved->getText(productId); !told.empty())
        return told;
    const std::string symbol = saved->getText(symbolKey);
    const float rate = saved->getFloat(rateKey);
    if (symbol.empty() || rate <= 0)
        return {};
    // With a rate of 1.1002 a pack for 9.99 comes to 10.99.
    const std::string number = withDecimals(static_cast<float>(realOf(dollar)) * rate, 2);
    const std::string text = saved->getBool(symbolBehindKey) ? number + symbol : symbol + number;
    LOG_INFO("symbole:%s,rate:%f,final:%s", symbol.c_str(), rate, text.c_str());
    return text;
}

/** "4,99", "5,500" or "1 234.50": a comma or point that three digits follow parts thousands. */
std::optional<double> readAmount(std::string text)
{
    std::erase(text, ' ');
    if (text.find_first_not_of("1234567890,.") != std::string::npos)
        return std::nullopt;
    const std::vector<std::string> groups = CCCommonUtils::splitString(text, ",.");
    std::string number;
    for (size_t i = 0; i < groups.size(); ++i)
    {
        // "1,234.50" falls into 1, 234 and 50: 234 joins the whole number and 50 becomes the
        // fraction, which gives 1234.50. Only the last group may be a fraction, so "1,23,456" is
        // refused.
        const bool isFraction = i > 0 && groups[i].size() != 3;
        if (isFraction && i + 1 < groups.size())
            return std::nullopt;
        number += (isFraction ? "." : "") + groups[i];
    }
    return number.empty() ? std::nullopt : std::optional(realOf(number));
}

/** Most stores part thousands and currency by spaces that don't break. */
std::string withPlainSpaces(std::string text)
{
    // These spaces take several bytes in UTF-8, while the searches in learnCurrency and readAmount
    // know only the plain one.
    for (const std::string space : {"\u00A0", "\u202F"})
        for (size_t place = text.find(space); place != std::string::npos; place = text.find(space, place))
            text.replace(place, space.size(), " ");
    return text;
}

void learnCurrency(const std::string& basePrice)
{
    constexpr const char* ofNumber = "1234567890,. ";
    // "5,49 €" begins with a digit, so it is cut into "5,49 " and "€", and the rate is 5.49 /
    // 4.99, about 1.1002. "US$ 4.99" is cut before the space.
    const bool isSymbolBehind = basePrice.find_first_of(ofNumber) == 0;
    const size_t border =
        isSymbolBehind ? basePrice.find_first_not_of(ofNumber) : basePrice.find_first_of(ofNumber);
    const std::string front = basePrice.substr(0, border);
    const std::string back = basePrice.substr(front.size());
    const std::optional<double> amount = readAmount(isSymbolBehind ? front : back);
    // Without a readable price, or with none at all, what was learned before stays.
    if (!amount)
        return;
    UserDefaults* saved = UserDefaults::shared();
    saved->setText(symbolKey, isSymbolBehind ? back : front);
    saved->setFloat(rateKey, static_cast<float>(*amount / baseDollars));
    saved->setBool(symbolBehindKey, isSymbolBehind);
}
} // namespace

void PayController::initLocalPrices()
{
    // getDollarText asks the same two questions in the same order, so that currency sign and table
    // belong together.
    if (GlobalData::shared()->isChinaPlatForm())
        m_localPrices = {{"gold_1", 30},  {"gold_2", 68},  {"gold_3", 128},  {"gold_4", 328},
                         {"gold_5", 648}, {"gold_6", 163}, {"gold_7", 6498}, {"gold_8", 6}};
    else if (paysInTaiwanDollars(GlobalData::shared()->publishChannel))
        m_localPrices = {{"gold_1", 150},  {"gold_2", 300}, {"gold_3", 600}, {"gold_4", 1500},
                         {"gold_5", 3000}, {"gold_6", 750}, {"gold_8", 30}};
}

std::string PayController::getLocalPrice(const std::string& dollar, const std::string& productId) const
{
    if (const auto fixed = m_localPrices.find(productId); fixed != m_localPrices.end())
        return CC_CMDITOA(fixed->second);
    const auto base = m_localPrices.find(baseProduct);
    if (dollar.empty() || base == m_localPrices.end())
        return "-1";
    // In the second table gold_7 is missing: 150 / 4.99 is about 30.06, so 9 whole dollars give
    // 270.5, rounded up to 271.
    const auto ratio = static_cast<float>(base->second / baseDollars);
    const auto wholeDollars = static_cast<float>(wholeOf(dollar));
    return CC_CMDITOAD(std::ceil(wholeDollars * ratio));
}

std::string PayController::getDollarText(const std::string& dollar, const std::string& productId)
{
    const std::string& channel = GlobalData::shared()->publishChannel;
    const double dollars = realOf(dollar);
    // 4.99 gives 49.9, rounded up to 50 and so to 5000: a thousand won for a dollar, in steps of a
    // hundred.
    if (channel == "tstore" || channel == "nstore")
        return "₩" + withDecimals(std::ceil(dollars * 10) * 100, 0);
    // 4.99 counts as 5 dollars, which makes 175000.
    if (channel == "cafebazaar")
        return CC_CMDITOAD(std::ceil(dollars) * 35 * 1000) + "IRR";
    if (GlobalData::shared()->isChinaPlatForm())
        return "￥ " + getLocalPrice(dollar, productId);
    if (paysInTaiwanDollars(channel))
        return "NT$ " + getLocalPrice(dollar, productId);
    const std::string told = GlobalData::isGoogle() ? storePrice(dollar, productId) : "";
    return told.empty() ? "US $" + dollar : told;
}

void PayController::takeStorePrices(const std::string& prices)
{
    UserDefaults* saved = UserDefaults::shared();
    if (prices.empty())
    {
        for (const char* key : {"gold_1", "gold_2", "gold_3", "gold_4", "gold_5", "gold_6", symbolKey})
            saved->setText(key, "");
        // No return here: an empty text has no prices to read, and the cleared values still have
        // to be flushed below.
        saved->setFloat(rateKey, 0);
    }
    std::string basePrice;
    for (const std::string& entry : CCCommonUtils::splitString(prices, ";"))
    {
        const std::vector<std::string> pair = CCCommonUtils::splitString(entry, ":");
        if (pair.size() < 2)
            continue;
        // Kept as the store wrote it, under the bare product id where storePrice looks first; only
        // the copy for learnCurrency gets plain spaces.
        saved->setText(pair[0], pair[1]);
        LOG_INFO("JNI: payment productID:%s,price:%s", pair[0].c_str(), pair[1].c_str());
        if (pair[0] == baseProduct)
            basePrice = withPlainSpaces(pair[1]);
    }
    learnCurrency(basePrice);
    saved->flush();
}
