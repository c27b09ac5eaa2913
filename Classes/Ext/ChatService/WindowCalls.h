#pragma once

#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "engine/base/GLThread.h"
#include "engine/base/RefObject.h"
#include "engine/platform/JavaBridge.h"

#include <functional>
#include <string>

// How the window's natives, which come on its own thread, reach the game.

/** A text that is none counts as empty, and the shell's statistics hear of it. */
inline std::string textOf(JNIEnv* env, jstring text, const SourcePlace& place = SourcePlace::current())
{
    if (!text)
        GLThread::runOrPost([place] { ChatServiceGlintbox::trackUnreadableText(place); });
    return JavaBridge::toText(env, text);
}

/**
 * For what has no answer, in the order of the calls: in one of the next frames, or at once while the window
 * covers the game, which has none then.
 */
void inGame(std::function<void()> work);
/** For what opens something: not before the game is on the screen again. */
template <class Work>
void afterReturn(Work&& work)
{
    GLThread::runOrPost(std::forward<Work>(work));
}

/** For what the window waits for: between two frames. It reads, and must neither draw nor open anything. */
template <class Question>
auto fromGame(const Question& question)
{
    const std::lock_guard lock(GLThread::gameLock());
    const AutoreleasePool pool;
    return question();
}
