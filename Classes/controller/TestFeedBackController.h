#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

/** The survey among the players: its questions, and the answers until they are sent. */
class TestFeedBackController : public RefObject
{
public:
    static constexpr const char* open = "TESTFEEDBACK_OPEN"; // a notice without an object
    /** An answer was written: "index" and "suggestion". */
    static constexpr const char* dataChanged = "TESTFEEDBACK_DATACHANGE";

    static TestFeedBackController* shared();
    static void purge();
    /** A player's survey outlives a log-out; another one gets his own. */
    static void keepOnlyFor(const std::string& uid);

    void initFeedBack();
    /** Those that were changed. */
    void sendCmd();

    virtual std::string getVersion() { return m_version; }
    virtual std::string getName() { return m_name; }
    virtual void setName(const std::string& name) { m_name = name; }
    /** As typed. */
    virtual std::string getServerId() { return m_serverId; }
    virtual void setServerId(const std::string& id) { m_serverId = id; }
    virtual bool getHasInit() { return m_hasInit; }
    virtual void setHasInit(bool has) { m_hasInit = has; }
    virtual bool getHasAtLeastOne() { return m_hasAtLeastOne; }
    virtual void setHasAtLeastOne(bool has) { m_hasAtLeastOne = has; }
    /** In server seconds. */
    virtual double getEndTime() { return m_endTime; }
    /** Dictionaries with "index", "content", "suggestion" and "fixFlag", which is "1" until it was sent. */
    ValueArray* getSuggestArr() const { return m_suggestArr; }

private:
    TestFeedBackController();
    void parseTestData(RefObject* params);
    void dataChange(RefObject* change);

    std::string m_uid; // whose answers these are
    std::string m_version;
    std::string m_name;
    std::string m_serverId;
    bool m_hasInit = false;
    bool m_hasAtLeastOne = false;
    double m_endTime = 0;
    CCSafeObject<ValueArray> m_suggestArr;
};
