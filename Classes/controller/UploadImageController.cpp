#include "controller/UploadImageController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/FBUtilies.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

UploadImageController* UploadImageController::shared()
{
    static auto* instance = new UploadImageController();
    return instance;
}

void UploadImageController::purge()
{
    PENDING();
}

void UploadImageController::onUploadImage(int source)
{
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &UploadImageController::getHeadImgBack, FBUtilies::headImgUrl);
    GlobalData::shared()->uploadingPicture = true;
    CCCommonUtils::onUploadPhoto(GlobalData::shared()->playerInfo.uid, source, 1);
}

void UploadImageController::getHeadImgBack(RefObject* /*path*/)
{
    PENDING();
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, FBUtilies::headImgUrl);
}
