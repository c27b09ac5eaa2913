#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** The lord's talents. */
class TalentController : public RefObject
{
public:
    static TalentController* getInstance();
    void initController(ValueDict* data);
};
