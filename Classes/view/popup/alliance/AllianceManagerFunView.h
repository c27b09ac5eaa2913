#pragma once

#include "view/popup/PopupBaseView.h"

class AllianceInfoMember;

/** The bubble with what the player may do with a member, or with an applicant. */
class AllianceManagerFunView : public PopupBaseView
{
public:
    /** At a point of the window, beside the portrait. The list may drop the record meanwhile: it is kept. */
    static AllianceManagerFunView* create(AllianceInfoMember* member, const Point& start,
                                          bool unused = false);
};
