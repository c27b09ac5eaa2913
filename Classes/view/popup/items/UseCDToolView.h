#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Speeds up a queue or a march. */
class UseCDToolView : public PopupBaseView
{
public:
    static UseCDToolView* create(const std::string& key, int qid, bool isRally, double startTime,
                                 double endTime);
};
