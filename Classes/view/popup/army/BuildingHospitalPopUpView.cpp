#include "view/popup/army/BuildingHospitalPopUpView.h"

#include "engine/base/Log.h"

BuildingHospitalPopUpView* BuildingHospitalPopUpView::create(FunBuildInfo& /*hospital*/)
{
    PENDING();
    return nullptr;
}
