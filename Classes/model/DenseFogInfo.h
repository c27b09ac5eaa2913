#pragma once

#include "engine/base/RefObject.h"
#include "model/MailInfo.h"

class ValueArray;
class ValueDict;

/** One clearing of fog. */
class DenseFogInfo : public RefObject
{
public:
    static DenseFogInfo* create();
    virtual bool init();
    void parse(ValueDict* data);
    virtual ValueArray* getNormalReward();
    virtual void setNormalReward(ValueArray* reward);
};

/** The mail that gathers them. */
class MailClearDenseCellFogInfo : public MailInfo
{
public:
    static MailClearDenseCellFogInfo* create();
    void parse(ValueDict* mail);
    void addOneInfo(DenseFogInfo* entry);
    virtual ValueArray* getFogList();
    virtual void setFogList(ValueArray* list);
};
