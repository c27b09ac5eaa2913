#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/node/Node.h"
#include "model/MailInfo.h"

#include <string>

class ValueDict;

/** One fight with a monster. */
class MailMonsterInfo : public Node
{
public:
    static MailMonsterInfo* create();
    void parse(ValueDict* data);
    std::string uid;
    int type = 18;
    int createTime = 0;
    CCSafeObject<ValueArray> rewardList;
};

/** The mail that gathers them. */
class MailMonsterCellInfo : public MailInfo
{
public:
    static MailMonsterCellInfo* create();
    void parse(ValueDict* mail);
    CCSafeObject<ValueArray> monsterList;
    int listTotalNum = 0;
    int listUnreadNum = 0;
};
