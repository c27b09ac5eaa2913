#include "play/Tutorial.h"

#include "scene/cropscene/ImperialScene.h"

using testing::HasSubstr;

TEST_F(Tutorial, LandWhoseOrderWasLostIsOfferedAgainAndItsEggIsFound)
{
    while (step() != "3900230")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    Server::tell(R"({"do": "hold", "cmd": "tile.open"})");
    while (step() != "3900231")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    EXPECT_FALSE(city()->isListShow()) << "the castle's ring";
    pass(8s);
    EXPECT_EQ(step(), "3900231") << "it goes on without the land";

    Server::tell(R"({"do": "lose", "cmd": "tile.open"})");
    Server::tell(R"({"do": "drop"})");
    await([] { return step() == "3900230"; });
    m_steps.clear();
    while (step() != "3900235")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    EXPECT_THAT(m_steps, HasSubstr("3900232")) << "the egg";
}
