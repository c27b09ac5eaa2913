#include "view/guiExt/FlyRewardPic.h"

#include "engine/base/Log.h"

void FlyRewardPic::addFlyRewardAnim(const std::string& /*kind*/, const Point& /*start*/,
                                    const std::string& /*iconName*/, float /*delay*/)
{
    PENDING();
}

FlyRewardPic* FlyRewardPic::create(const std::string& /*kind*/, const Point& /*start*/,
                                   const std::string& /*iconName*/, float /*delay*/)
{
    PENDING();
    return {};
}

bool FlyRewardPic::init(const std::string& /*kind*/, const Point& /*start*/, const std::string& /*iconName*/)
{
    PENDING();
    return {};
}

void FlyRewardPic::playScaleAnim()
{
    PENDING();
}

void FlyRewardPic::playFlyAnim()
{
    PENDING();
}

void FlyRewardPic::onFlyRewardDelete()
{
    PENDING();
}
