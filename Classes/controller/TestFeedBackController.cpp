/*
 * Fetches a survey from the server, keeps its questions with the player's answers and sends back
 * those that changed. initFeedBack sends the request, and the reply comes as a notice to
 * parseTestData, which fills the list and announces it. Each edit comes as a notice to dataChange,
 * which marks the item through "fixFlag". sendCmd sends the marked items and takes the mark off,
 * and a failed command puts it back.
 */
#include "controller/TestFeedBackController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/SettingsCommands.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "view/popup/hud/UIComponent.h"

static OnlyOne<TestFeedBackController> instance;

/** Its answer has not reached the server, and goes out with the next ones. */
class UnsentAnswer : public RefObject
{
public:
    // Holds the item itself, so a failure that comes in after the survey was purged still has
    // something to write to.
    explicit UnsentAnswer(ValueDict* item) : m_item(item) {}
    void keep(RefObject* /*result*/) { m_item->set("fixFlag", "1"); }

private:
    CCSafeObject<ValueDict> m_item;
};

TestFeedBackController* TestFeedBackController::shared()
{
    return instance.get([] { return new TestFeedBackController; });
}

void TestFeedBackController::purge()
{
    instance.end();
}

void TestFeedBackController::keepOnlyFor(const std::string& uid)
{
    // Before the survey has arrived m_uid is empty and there are no answers to protect, so nothing
    // is purged.
    if (shared()->m_hasInit && shared()->m_uid != uid)
        purge();
}

TestFeedBackController::TestFeedBackController() : m_suggestArr(ValueArray::create())
{
    auto* notices = CCSafeNotificationCenter::sharedNotificationCenter();
    notices->addObserver(this, &TestFeedBackController::dataChange, dataChanged);
    notices->addObserver(this, &TestFeedBackController::parseTestData, TestFeedBackCommand::answered);
}

void TestFeedBackController::initFeedBack()
{
    (new TestFeedBackCommand)->sendAndRelease();
}

void TestFeedBackController::parseTestData(RefObject* params)
{
    // The reply is taken once per object. A second one would add all the questions to the list
    // again.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, TestFeedBackCommand::answered);
    const ValueDict* survey = CCCommonUtils::castDict(params);
    m_uid = player().uid;
    m_version = survey->getText("version");
    m_name = survey->getText("name");
    m_serverId = survey->getText("serverId");
    // Milliseconds become seconds: 90000 is kept as 90.
    m_endTime = survey->getDouble("endTime") / 1000;
    for (const ValueDict* question : survey->records("suggestion"))
    {
        ValueDict* item = ValueDict::create();
        for (const char* key : {"index", "content", "suggestion"})
            item->set(key, question->getText(key));
        // An answer that came with the survey is known to the server, so it is not sent back until
        // the player changes it.
        item->set("fixFlag", "0");
        m_hasAtLeastOne |= !item->getText("suggestion").empty();
        m_suggestArr->add(item);
    }
    m_hasInit = true;
    LOG_INFO("parseTestData:%s,%s,%s", m_version.c_str(), m_name.c_str(), m_serverId.c_str());
    post(open);
}

void TestFeedBackController::dataChange(RefObject* change)
{
    const ValueDict* answer = CCCommonUtils::castDict(change);
    for (RefObject* entry : *m_suggestArr)
    {
        auto* item = static_cast<ValueDict*>(entry);
        // The number decides, not the place in the list. An answer to an unknown question changes
        // nothing.
        if (item->getInt("index") != answer->getInt("index"))
            continue;
        item->set("suggestion", answer->getText("suggestion"));
        item->set("fixFlag", "1");
        m_hasAtLeastOne = true;
        return;
    }
}

void TestFeedBackController::sendCmd()
{
    bool isSent = false;
    for (RefObject* entry : *m_suggestArr)
    {
        auto* item = static_cast<ValueDict*>(entry);
        if (item->getInt("fixFlag") != 1)
            continue;
        // Taken off before sending, so a second call does not send the same answer twice while the
        // first is under way, and a failure can set it again afterwards.
        item->set("fixFlag", "0");
        auto* command = new TestFeedBackSaveCommand(m_version, item->getInt("index"),
                                                    item->getText("suggestion"), m_name, wholeOf(m_serverId));
        auto* unsent = new UnsentAnswer(item);
        command->setFailCallback(ObjectCallback::create(unsent, &UnsentAnswer::keep));
        // The callback holds the helper from here on, so this method gives up its own reference.
        unsent->release();
        command->sendAndRelease();
        isSent = true;
    }
    // With nothing changed the display is left as it is.
    if (!isSent)
        return;
    m_hasAtLeastOne = true;
    if (UIComponent* hud = UIComponent::getInstance())
        hud->setTestFBFlame(nullptr);
}
