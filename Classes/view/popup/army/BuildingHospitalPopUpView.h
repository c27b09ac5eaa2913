#pragma once

#include "view/popup/PopupBaseView.h"

class FunBuildInfo;

/** The wounded. */
class BuildingHospitalPopUpView : public PopupBaseView
{
public:
    static BuildingHospitalPopUpView* create(FunBuildInfo& hospital);
};
