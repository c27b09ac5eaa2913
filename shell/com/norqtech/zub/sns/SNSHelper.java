package com.norqtech.zub.sns;

/** The type under which the main activity hands out its share helper. */
public final class SNSHelper extends org.tqz.QJ.sns.SNSHelper
{
}
