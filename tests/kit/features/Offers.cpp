#include "engine/files/UserDefaults.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    for (const char* key :
         {"VRHPurchaseInfoList", "VRH_PURCHASE_SUCCESSED_KEY", "catch_item_id", "vip.active.key"})
        UserDefaults::shared()->remove(key);
}

const Feature::Added offers({.forget = forget});
} // namespace
