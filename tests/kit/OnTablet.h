#pragma once

#include "Ext/CCCommonUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/View.h"

/**
 * Any fixture on a tablet of 9.7 inches with the HD switches on. The window is 1536 by 2048 units, and 640
 * wide while a popup without an HD form shows: ask the director for it, not `width` and `height`.
 *
 *     using BagOnTablet = OnTablet<Bag>;
 *     TEST_F(BagOnTablet, ...)
 */
template <class Fixture>
class OnTablet : public Fixture
{
public:
    using Fixture::Fixture;

protected:
    Size pixels() const override { return {768, 1024}; }

    void begin() override
    {
        View::shared()->setDPI(132);
        switchHD(true);
        CCCommonUtils::setIsHDViewPort(false); // as the launch leaves it; the loading scene widens it
        Fixture::begin();
        CCCommonUtils::setIsHDViewPort(true);
    }

    void TearDown() override
    {
        Fixture::TearDown();
        View::shared()->setDPI(0); // the shell is asked again
        switchHD(false);
        CCCommonUtils::setIsHDViewPort(true); // as at the start of the process
    }

private:
    static void switchHD(bool on)
    {
        CCCommonUtils::setIsUseHD(on);
        UserDefaults::shared()->setBool("DOWNLOAD_HD_RES", on);
        UserDefaults::shared()->setInt("SERVER_SWITCH_HD_2", on);
    }
};
