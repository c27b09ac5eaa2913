#include "model/MarchInfo.h"

#include "engine/base/Log.h"

void HoldZoneInfo::paserJson(JsonItem* /*item*/)
{
    PENDING();
}

void HoldZoneInfo::parseWorldJson(JsonItem* /*item*/)
{
    PENDING();
}

void HoldZoneInfo::checkHoldingError()
{
    PENDING();
}

void HoldZoneInfo::resetData()
{
    PENDING();
}

bool HoldZoneInfo::isHolded()
{
    PENDING();
    return false;
}

bool HoldZoneInfo::isSelfHolded()
{
    PENDING();
    return false;
}

bool HoldZoneInfo::isOtherHolded()
{
    PENDING();
    return false;
}

bool HoldZoneInfo::isTheSameHolder(HoldZoneInfo* /*other*/)
{
    PENDING();
    return false;
}

bool HoldZoneInfo::isHolding()
{
    PENDING();
    return false;
}

bool HoldZoneInfo::isSelfHolding()
{
    PENDING();
    return false;
}

DenseFogObj::DenseFogObj(double /*unused*/)
{
    PENDING();
}

void DenseFogObj::parseJson(JsonItem* /*item*/)
{
    PENDING();
}

void DenseFogObj::setEndTime(double /*time*/)
{
    PENDING();
}

void DenseFogObj::resetData()
{
    PENDING();
}

bool DenseFogObj::isClearing()
{
    PENDING();
    return false;
}

bool DenseFogObj::isSelfClearing()
{
    PENDING();
    return false;
}

int DenseFogObj::getCityIndex()
{
    PENDING();
    return 0;
}

void DenseFogObj::setCityIndex(int /*index*/)
{
    PENDING();
}

void MarchBuffEff::setEffectId(const std::string& /*id*/)
{
    PENDING();
}

bool MarchBuffEff::isEffGolded()
{
    PENDING();
    return false;
}

void MarchInfo::updateSoldiers(ValueDict* /*params*/)
{
    PENDING();
}

void MarchInfo::parseMarchTime(ValueArray* /*legs*/)
{
    PENDING();
}

double MarchInfo::getDigEndTime()
{
    PENDING();
    return 0;
}

Color3B MarchInfo::getMarchColor()
{
    PENDING();
    return {};
}

bool MarchInfo::isStatus(const std::string& /*effectId*/)
{
    PENDING();
    return false;
}

bool MarchInfo::isDelay()
{
    PENDING();
    return false;
}

bool MarchInfo::isLightning()
{
    PENDING();
    return false;
}

int MarchInfo::getCurrentLineIndex()
{
    PENDING();
    return 0;
}

double MarchInfo::getCurrentLineTimeLeft()
{
    PENDING();
    return 0;
}

double MarchInfo::getCurrentLineTotalTime()
{
    PENDING();
    return 0;
}

void MarchInfo::calculateCurrentLine(Point& /*start*/, Point& /*end*/, Point& /*legStart*/, Point& /*legEnd*/)
{
    PENDING();
}

Point MarchInfo::calculateCurrentLineLeft(Point& /*start*/, Point& /*end*/, Point& /*current*/)
{
    PENDING();
    return {};
}

Point MarchInfo::getCurrentPos(Point& /*start*/, Point& /*end*/)
{
    PENDING();
    return {};
}
