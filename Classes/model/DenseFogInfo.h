/*
 * Holds the reports of cleared fog and the mail that lists them. An entry is created empty and
 * filled by parse, and the mail's parse builds its list from such entries. Further ones are put in
 * front by addOneInfo.
 */
#pragma once

#include "model/MailListInfo.h"
#include "model/WorldCityInfo.h"

/** One clearing of fog. */
class DenseFogInfo : public RefObject
{
public:
    static DenseFogInfo* create();
    virtual bool init() { return true; }
    /** A report that names no tile stays empty. */
    void parse(ValueDict* data);

    virtual long getCreateTime() { return m_createTime; }
    virtual void setCreateTime(long seconds) { m_createTime = seconds; }
    virtual long getLastUpDateTime() { return m_lastUpDateTime; }
    // parse doesn't set this time, so it stays 0 until it is set here.
    virtual void setLastUpDateTime(long seconds) { m_lastUpDateTime = seconds; }
    virtual std::string getUid() { return m_uid; }
    virtual void setUid(const std::string& uid) { m_uid = uid; }
    virtual int getType() { return m_type; }
    virtual void setType(int type) { m_type = type; }
    /** Null without any. */
    virtual ValueArray* getNormalReward() { return m_normalReward; }
    virtual void setNormalReward(ValueArray* reward) { m_normalReward = reward; }

    WorldCityInfo pointInfo; // what the fog had hidden

private:
    long m_createTime = 0;
    long m_lastUpDateTime = 0;
    std::string m_uid;
    int m_type = 0;
    CCSafeObject<ValueArray> m_normalReward;
};

/** The mail that gathers them. */
class MailClearDenseCellFogInfo : public MailListInfo
{
public:
    static MailClearDenseCellFogInfo* create();
    void parse(ValueDict* mail);
    /** As the newest. */
    void addOneInfo(DenseFogInfo* entry);

    virtual ValueArray* getFogList() { return m_fogList; }
    // addOneInfo inserts without a check, so null must not be left here before it is called.
    virtual void setFogList(ValueArray* list) { m_fogList = list; }
    // A count kept apart from the list: addOneInfo changes neither this nor the unread number.
    virtual int getTotalNum() { return listTotalNum; }
    virtual void setTotalNum(int count) { listTotalNum = count; }
    virtual int getUnreadNum() { return listUnreadNum; }
    virtual void setUnreadNum(int count) { listUnreadNum = count; }

private:
    // Made together with the mail, so that addOneInfo works before anything was parsed.
    CCSafeObject<ValueArray> m_fogList = ValueArray::create();
};
