#pragma once

#include <string>

/**
 * Numbers as the player reads them. The characters that a function returns last until the end of the frame:
 * whoever needs them longer copies them into a text.
 */
const char* CC_ITOA(int number);
const char* CC_ITOA(long number);
/** Rounded to a whole number. */
const char* CC_ITOA(double number);
/** With one decimal, and with two. */
const char* CC_ITOA_1(double number);
const char* CC_ITOA_2(double number);
const char* CC_ITOA_MONEY(double number);
/** 0.256 is 25.6%. */
const char* CC_ITOA_Percent(double part);
/** Short from 1000 on: 1.5K, 2.0M. */
const char* CC_ITOA_K(long number);
const char* CC_ITOA_K(double number);
/** A duration: 01:02:05, above a day 1d 00:00:01. */
const char* CC_SECTOA(int seconds);

/** Thousands apart: 1,234,567. */
std::string CC_CMDITOA(int number);
std::string CC_CMDITOAL(long number);
std::string CC_CMDITOAD(double number);
