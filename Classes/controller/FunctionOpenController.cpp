/*
 * Keeps the names of switched-on features as keys of one dictionary, which the log-in data fill
 * and which callers then ask by name.
 */
#include "controller/FunctionOpenController.h"

#include "Ext/OnlyOne.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"

static OnlyOne<FunctionOpenController> instance;

FunctionOpenController::FunctionOpenController() : m_open(ValueDict::create()) {}

FunctionOpenController::~FunctionOpenController() = default;

FunctionOpenController* FunctionOpenController::share()
{
    return instance.get([] { return new FunctionOpenController; });
}

void FunctionOpenController::purgeData()
{
    instance.end();
}

void FunctionOpenController::parseInfo(ValueDict* data)
{
    if (!data || !data->has("function_switch"))
        return;
    const JsonRoot list = JsonItem::parse(data->getText("function_switch"));
    if (!JsonItem::isArray(list))
        return;
    // getItem's null result is what ends the loop, so an empty list opens nothing.
    for (int i = 0; const JsonItem* function = JsonItem::getItem(list, i); ++i)
        openFunction(JsonItem::getText(function, "name"));
}

void FunctionOpenController::openFunction(const std::string& name)
{
    m_open->set(name, true);
}

bool FunctionOpenController::isOpenFunction(const std::string& name)
{
    // Only the key's presence counts; the stored true is not read, so storing false would still
    // count as open.
    return m_open->has(name);
}
