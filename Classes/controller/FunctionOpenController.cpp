#include "controller/FunctionOpenController.h"

#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"

static FunctionOpenController* instance = nullptr;

FunctionOpenController::FunctionOpenController() : m_open(ValueDict::create()) {}

FunctionOpenController::~FunctionOpenController() = default;

FunctionOpenController* FunctionOpenController::share()
{
    if (!instance)
        instance = new FunctionOpenController;
    return instance;
}

void FunctionOpenController::purgeData()
{
    if (instance)
        instance->release();
    instance = nullptr;
}

void FunctionOpenController::parseInfo(ValueDict* data)
{
    if (!data || !data->has("function_switch"))
        return;
    const JsonRoot list = JsonItem::parse(data->getText("function_switch"));
    if (!JsonItem::isArray(list))
        return;
    for (int i = 0; const JsonItem* function = JsonItem::getItem(list, i); ++i)
        openFunction(JsonItem::getText(function, "name"));
}

void FunctionOpenController::openFunction(const std::string& name)
{
    m_open->set(name, true);
}

bool FunctionOpenController::isOpenFunction(const std::string& name)
{
    return m_open->has(name);
}
