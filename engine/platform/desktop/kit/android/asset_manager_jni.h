#pragma once

#include "android/asset_manager.h"

#include <jni.h>

/** Null when Java gave none. Valid as long as the Java object. */
extern "C" AAssetManager* AAssetManager_fromJava(JNIEnv* env, jobject manager);
