package com.vorne.of;

/** The core's entry for the store's own prices. */
public final class PayGoogle
{
    private PayGoogle()
    {
    }

    /** "product:price;product:price" */
    public static native void nativeCallPayInfo(String prices);
}
