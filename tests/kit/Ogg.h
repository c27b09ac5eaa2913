#pragma once

#include <string>

/** An ".ogg" file with one even tone, or with silence at pitch 0. */
std::string ogg(double seconds, double pitch = 440, int channels = 1);
