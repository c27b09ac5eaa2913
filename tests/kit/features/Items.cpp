#include "controller/CommodityController.h"
#include "controller/ToolController.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    renew(CommodityController::getInstance());
    CommodityController::getInstance()->init();
}

void own(Belongings& all)
{
    for (auto& [id, item] : ToolController::getInstance()->m_toolInfos)
    {
        if (item.getCNT() != 0)
            all["item " + std::to_string(id)] = std::to_string(item.getCNT());
    }
}

const Feature::Added items({.forget = forget, .own = own});
} // namespace
