package org.glintbox.tests;

/** Makes the natives of the core, which the test process already holds, known to Java. */
final class Loader
{
    private Loader()
    {
    }

    static void load(String path)
    {
        System.load(path);
    }
}
