#include "engine/files/UserDefaults.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    for (const std::string key :
         {"VRHPurchaseInfoList", "VRH_PURCHASE_SUCCESSED_KEY", "catch_item_id", "vip.active.key"})
    {
        UserDefaults::shared()->remove(key);
        UserDefaults::shared()->remove("1000001" + key); // the local server's player
    }
}

const Feature::Added offers({.forget = forget});
} // namespace
