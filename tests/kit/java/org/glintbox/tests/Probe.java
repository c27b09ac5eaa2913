package org.glintbox.tests;

import java.util.stream.Collectors;

/** What the bridge's tests call. */
public final class Probe
{
    private static Thread caller;
    private final String name;

    private Probe(String name)
    {
        this.name = name;
    }

    public static Probe create(String name)
    {
        return new Probe(name);
    }

    public String greet(int times)
    {
        return name.repeat(times);
    }

    public static String mix(boolean flag, byte small, short medium, int number, long big, float real, double exact,
                             String text, Probe object)
    {
        return flag + " " + small + " " + medium + " " + number + " " + big + " " + real + " " + exact + " " + text +
            " " + (object == null ? "none" : object.name);
    }

    public static long doubled(long value)
    {
        return value * 2;
    }

    /** The characters as Java sees them. */
    public static String codePoints(String text)
    {
        return text.codePoints().mapToObj(Integer::toHexString).collect(Collectors.joining(" "));
    }

    public static String echo(String text)
    {
        return text;
    }

    public static String fail(String text)
    {
        throw new IllegalStateException(text);
    }

    public static byte[] megabyte()
    {
        return new byte[1 << 20];
    }

    public static void rememberCaller()
    {
        caller = Thread.currentThread();
    }

    public static boolean isCallerAlive()
    {
        return caller.isAlive();
    }
}
