/*
 * Tests who hears a notification, in which order and after which removals, and how a retaining
 * holder swaps its object. Listeners append their letter to one shared string, and post() empties
 * it first, so an expectation sees the latest delivery alone. The hub is shared by all the tests,
 * so a registration left behind would reach the next one; listeners therefore take themselves off
 * "news" when they are destroyed.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CCSafeObject.h"

#include <gtest/gtest.h>

#include <string>

namespace
{
std::string s_heard;

struct Listener : RefObject
{
    explicit Listener(char listenerName) : name(listenerName) {}
    ~Listener() override { hub()->removeObserver(this, "news"); }

    static CCSafeNotificationCenter* hub() { return CCSafeNotificationCenter::sharedNotificationCenter(); }
    void hear(RefObject* object)
    {
        s_heard += name;
        got = object;
    }
    void hearOnce(RefObject* object)
    {
        hear(object);
        hub()->removeObserver(this, "news");
    }
    void dismissOther(RefObject* object)
    {
        hear(object);
        hub()->removeObserver(other, "news");
    }
    void showNext(RefObject* object)
    {
        hearOnce(object);
        hub()->addObserver(other, &Listener::hear, "news");
    }

    // Removes the caller and the other observer before the newcomer is added, so the newcomer
    // takes a place in a list that has just become shorter while it is being walked.
    void showNextInPlaceOfOther(RefObject* object)
    {
        hearOnce(object);
        hub()->removeObserver(other, "news");
        hub()->addObserver(newcomer, &Listener::hear, "news");
    }

    char name;
    RefObject* got = nullptr;
    Listener* other = nullptr;
    Listener* newcomer = nullptr;
};
} // namespace

class Notifications : public testing::Test
{
protected:
    Notifications() { s_heard.clear(); }
    void post(RefObject* object = nullptr)
    {
        s_heard.clear();
        hub->postNotification("news", object);
    }

    CCSafeNotificationCenter* hub = Listener::hub();
    Listener a{'a'}, b{'b'}, c{'c'};
};

TEST_F(Notifications, ReachObserversInOrderAndOnlyOnceEach)
{
    hub->addObserver(&a, &Listener::hear, "news");
    hub->addObserver(&b, &Listener::hear, "news");
    // Had this replaced the first registration, a would drop out during the first post and the
    // second would give "b". Had it been added beside it, the first post would give "aba".
    hub->addObserver(&a, &Listener::hearOnce, "news", &c);
    hub->addObserver(&c, &Listener::hear, "News");
    post();
    EXPECT_EQ(s_heard, "ab");
    post();
    EXPECT_EQ(s_heard, "ab") << "the second registration of a must not replace the first";
    // The destructor of Listener removes "news" only, so this differently spelt name has to be
    // taken off by hand before c goes.
    hub->removeObserver(&c, "News");
}

TEST_F(Notifications, AreFilteredBySender)
{
    RefObject mine, other;
    hub->addObserver(&a, &Listener::hear, "news", &mine);
    post(&other);
    EXPECT_EQ(s_heard, "");
    post(&mine);
    EXPECT_EQ(s_heard, "a");
    post();
    EXPECT_EQ(a.got, &mine) << "a post without an object hands over the sender";
}

TEST_F(Notifications, SurviveObserversThatVanishDuringAPost)
{
    a.other = &b;
    hub->addObserver(&a, &Listener::dismissOther, "news");
    hub->addObserver(&b, &Listener::hear, "news");
    hub->addObserver(&c, &Listener::hearOnce, "news");
    post();
    EXPECT_EQ(s_heard, "ac") << "b was removed before its turn";
    // By now b was dismissed and c has removed itself, which leaves a alone.
    post();
    EXPECT_EQ(s_heard, "a");
}

TEST_F(Notifications, ANewcomerIsReachedUnlessTheLastObserverBringsIt)
{
    a.other = &b;
    hub->addObserver(&a, &Listener::showNext, "news");
    post();
    EXPECT_EQ(s_heard, "a");
    // The first post registered b although it didn't reach it. Left in place, b would stand before
    // a in the second half.
    hub->removeObserver(&b, "news");

    hub->addObserver(&a, &Listener::showNext, "news");
    hub->addObserver(&c, &Listener::hear, "news");
    post();
    EXPECT_EQ(s_heard, "acb");
}

TEST_F(Notifications, ANewcomerIsNotReachedInPlaceOfTheLastObserverThatItRemoves)
{
    a.other = &b;
    a.newcomer = &c;
    hub->addObserver(&a, &Listener::showNextInPlaceOfOther, "news");
    hub->addObserver(&b, &Listener::hear, "news");
    post();
    EXPECT_EQ(s_heard, "a") << "the next toast closes the battle notice and stays";
    post();
    EXPECT_EQ(s_heard, "c");
}

TEST_F(Notifications, DoNotReachWhoHasGoneWithoutAWord)
{
    struct Forgetful : RefObject
    {
        void hear(RefObject*) { s_heard += "f"; }
        void endOther(RefObject*) { other->release(); }
        Forgetful* other = nullptr;
    };
    const int before = hub->countObservers();
    auto* first = new Forgetful();
    auto* second = new Forgetful();
    first->other = second;
    hub->addObserver(first, &Forgetful::endOther, "news");
    hub->addObserver(second, &Forgetful::hear, "news");
    hub->addObserver(&a, &Listener::hear, "news");
    post();
    EXPECT_EQ(s_heard, "a") << "the second went before its turn";
    // The first is still registered at this point, so the next post meets a dead observer at the
    // head of the list.
    first->release();
    post();
    EXPECT_EQ(s_heard, "a");
    // Counted against the number at the start because the hub is shared. Only a remains; both dead
    // observers must have been dropped.
    EXPECT_EQ(hub->countObservers(), before + 1);
}

TEST(SafeObject, KeepsAnObjectThatLivesOnlyThroughTheOneItReplaces)
{
    struct Parent : RefObject
    {
        CCSafeObject<RefObject> child;
    };
    auto* parent = new Parent();
    auto* child = new RefObject();
    parent->child = child;
    child->release();

    CCSafeObject<RefObject> holder(parent);
    parent->release();
    // The holder has the last reference to the parent, and the parent has the last one to the
    // child. The child must be retained before the parent is released, or it would die with it.
    // Its count goes from 1 to 2 and back to 1.
    holder = child;
    EXPECT_EQ(child->retainCount(), 1u);
    // Assigning the object already held must not release it first, as the count is 1.
    holder = holder.getObject();
    EXPECT_EQ(child->retainCount(), 1u);
    CCSafeObject<RefObject> moved(std::move(holder));
    EXPECT_TRUE(holder.isNULL());
    EXPECT_EQ(child->retainCount(), 1u);
}
