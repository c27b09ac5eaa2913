/*
 * Decides whether the device counts as a tablet and sets design resolution and search paths to
 * suit. The shape of the frame and its diagonal in inches are separate tests, so a device may pass
 * one and fail the other. HD needs setIsUseHD and the stored switches first; setIsHDViewPort then
 * applies the result.
 */
#include "Ext/CCCommonUtils.h"

#include "controller/DynamicResourceController.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/View.h"
#include "scene/SceneContainer.h"

#include <cmath>

// Telephones and tablets

static bool s_useHD = false;
static bool s_hdViewPort = true;

static float frameShape()
{
    // A frame without height gives 0, which isPad takes for a telephone.
    const Size& frame = View::shared()->getFrameSize();
    return frame.height > 0 ? frame.width / frame.height : 0;
}

static float diagonalInInches()
{
    const Size& frame = View::shared()->getFrameSize();
    return static_cast<float>(std::hypot(static_cast<double>(frame.width), frame.height) /
                              View::shared()->getDPI());
}

bool CCCommonUtils::isPad()
{
    return frameShape() > 0.6666667f;
}

float CCCommonUtils::adjustPadOffset(float x)
{
    // At a shape of 0.75 the factor is exactly 1; at 0.8 an offset of 100 becomes 105.
    return isPad() ? x * (frameShape() - 0.75f + 1) : x;
}

bool CCCommonUtils::isAdriodPad()
{
    return diagonalInInches() >= 7;
}

bool CCCommonUtils::isAdriodPadHD()
{
    const float inches = diagonalInInches();
    LOG_INFO("isAdriodPadHD==%f", inches);
    // Sizes between the bands fail: 8.5 inches is a tablet for isAdriodPad but not for HD. A 1536
    // x 2048 frame at 320 dpi measures 8 inches and passes.
    return (inches >= 7.8f && inches <= 8) || (inches >= 9.6f && inches <= 10) ||
           (inches >= 12.8f && inches <= 13);
}

/** This core runs on Android alone. */
bool CCCommonUtils::isIOSPad()
{
    return false;
}

bool CCCommonUtils::isIosAndroidPad()
{
    return s_useHD && UserDefaults::shared()->getBool("DOWNLOAD_HD_RES") &&
           UserDefaults::shared()->getInt("SERVER_SWITCH_HD_2") > 0 && (isIOSPad() || isAdriodPadHD());
}

void CCCommonUtils::setIsUseHD(bool use)
{
    s_useHD = use;
}

bool CCCommonUtils::getIsUseHD()
{
    return s_useHD;
}

void CCCommonUtils::setServerHDSwitch()
{
    const bool hasSheets = CCFileUtils::shared()->isFileExist(DynamicResourceController::getDownloadPath() +
                                                              "Common/Common_101_hd.plist");
    UserDefaults* defaults = UserDefaults::shared();
    // Without the downloaded sheet the switch is stored as 0, which makes isIosAndroidPad false.
    defaults->setInt("SERVER_SWITCH_HD_2", hasSheets ? defaults->getInt("SERVER_SWITCH_HD") : 0);
    defaults->flush();
}

void CCCommonUtils::setIsHDViewPort(bool hd)
{
    s_hdViewPort = hd;
    // Asking for HD on an unsuitable device still gives the small resolution, though
    // getIsHDViewPort then returns true.
    if (hd && isIosAndroidPad())
        View::shared()->setDesignResolution(1536, 2048);
    else
        View::shared()->setDesignResolution(640, 1136);
    if (auto* container = dynamic_cast<SceneContainer*>(Director::shared()->getRunningScene()))
        container->keepSizes();
}

bool CCCommonUtils::getIsHDViewPort()
{
    return s_hdViewPort;
}

void CCCommonUtils::addResSearchPath()
{
    static bool added = false;
    if (added)
        return;
    added = true;
    CCFileUtils* files = CCFileUtils::shared();
    // Downloaded files come first, so they take precedence over those of the same name further on.
    files->setSearchPaths({DynamicResourceController::getDownloadPath(), files->getWritablePath(), ""});
}
