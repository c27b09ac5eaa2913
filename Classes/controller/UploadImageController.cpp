#include "controller/UploadImageController.h"

#include "engine/base/Log.h"

UploadImageController* UploadImageController::shared()
{
    static auto* instance = new UploadImageController();
    return instance;
}

void UploadImageController::purge()
{
    PENDING();
}

void UploadImageController::onUploadImage(int /*source*/)
{
    PENDING();
}
