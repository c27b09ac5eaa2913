/*
 * Clears an offscreen surface through GL and compares the bytes read back, then checks which
 * character a key code and the value typed with it amount to.
 */
#include "engine/platform/desktop/DesktopSurface.h"

#include <GLES2/gl2.h>
#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(DesktopSurfaceTest, ReadsBackWhatWasDrawnTopRowFirst)
{
    auto surface = DesktopSurface::createOffscreen(3, 2);
    ASSERT_TRUE(surface);
    ASSERT_TRUE(surface->makeCurrent());
    glClearColor(1, 0, 0.2f, 0.5f);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    // GL counts rows from the bottom, so y = 1 is the upper of the two.
    glScissor(0, 1, 3, 1);
    glClearColor(0, 1, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);

    // The lower row's blue is 0.2 * 255 = 51, and its alpha of 0.5 reads back as 255.
    EXPECT_THAT(surface->readPixels(),
                ElementsAre(0, 255, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255, // the top row
                            255, 0, 51, 255, 255, 0, 51, 255, 255, 0, 51, 255));
}

TEST(DesktopSurfaceTest, AKeyTypesItsLetterInEachLocale)
{
    constexpr unsigned long keyReturn = 0xff0d;
    constexpr unsigned long keypad7 = 0xffb7;
    EXPECT_EQ(DesktopEvent::characterOf(0xe9, 0xe9), 0xe9) << "an e with its accent, in Latin-1";
    EXPECT_EQ(DesktopEvent::characterOf(0xe9, 0), 0xe9) << "in UTF-8";
    EXPECT_EQ(DesktopEvent::characterOf('a', 'a'), 'a');
    EXPECT_EQ(DesktopEvent::characterOf('a', 1), 0) << "with the control key";
    EXPECT_EQ(DesktopEvent::characterOf(keypad7, '7'), '7');
    EXPECT_EQ(DesktopEvent::characterOf(keyReturn, '\r'), 0);
}
