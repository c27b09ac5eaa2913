package org.glintbox.lib;

import java.util.ArrayDeque;
import java.util.Arrays;
import java.util.Deque;
import java.util.stream.Collectors;

/**
 * What the core asked of the shell: notices, addresses to open, tracking events. A desktop has no services
 * behind them, so they are kept here, where tests and curious developers can read them.
 */
public final class ShellLog
{
    private static final int KEPT = 5000;

    private record Call(String name, String arguments)
    {
    }

    private static final Deque<Call> calls = new ArrayDeque<>();

    private ShellLog()
    {
    }

    public static synchronized void add(String name, Object... arguments)
    {
        if (calls.size() == KEPT)
        {
            calls.removeFirst();
        }
        calls.addLast(new Call(name, Arrays.stream(arguments).map(String::valueOf).collect(Collectors.joining("|"))));
        if (Boolean.getBoolean("shell.verbose"))
        {
            System.out.println("shell: " + calls.getLast().name + "(" + calls.getLast().arguments + ")");
        }
    }

    /** The arguments of every call of that name, oldest first, each call's joined by "|". */
    public static synchronized String[] calls(String name)
    {
        return calls.stream().filter(call -> call.name.equals(name)).map(Call::arguments).toArray(String[]::new);
    }

    /** The same as one text, a zero character behind each call. */
    public static String callsAsText(String name)
    {
        return Arrays.stream(calls(name)).map(call -> call + "\0").collect(Collectors.joining());
    }

    public static synchronized int count(String name)
    {
        return calls(name).length;
    }

    /** The arguments of the newest call of that name, or null. */
    public static synchronized String last(String name)
    {
        String[] found = calls(name);
        return found.length == 0 ? null : found[found.length - 1];
    }

    public static synchronized void clear()
    {
        calls.clear();
    }
}
