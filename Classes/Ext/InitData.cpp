#include "Ext/InitData.h"

#include "engine/base/Log.h"

void InitData::parseData(ValueDict* /*data*/)
{
    PENDING();
}

void InitData::initOperation(int /*step*/, ValueDict* /*data*/)
{
    PENDING();
}

bool InitData::payParseData(ValueDict* /*result*/)
{
    PENDING();
    return false;
}

int InitData::getBindType(const std::string& /*platform*/)
{
    PENDING();
    return -1;
}
