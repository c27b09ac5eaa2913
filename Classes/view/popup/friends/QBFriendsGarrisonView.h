#pragma once

#include "view/popup/ArcPopupBaseView.h"

class FunBuildInfo;

/** Friends who garrison a building. */
class QBFriendsGarrisonView : public ArcPopupBaseView
{
public:
    static QBFriendsGarrisonView* create(FunBuildInfo* building);
};
