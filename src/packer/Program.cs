/*
 * Runs the packer from the command line and turns the outcome into an exit code: 2 for wrong
 * arguments, 1 for an exception, and 0 whatever Pack returns.
 */
using Packer;

if (args is not [string root, string output, string drawings])
{
    Console.Error.WriteLine("Packs the folder 'content' into bundles. It takes the folder that holds it, the one where the bundles go, and one that keeps what drawings came to.");
    return 2;
}
try
{
    if (new ContentPacker(root, output, ContentPacker.FindContents(), drawings).Pack())
        Console.WriteLine($"Packed the content into {output}");
    return 0;
}
catch (Exception exception) when (Problems(exception) is { Length: > 0 } problems)
{
    foreach (ContentException problem in problems)
        Tell(problem.Message);
    return 1;
}
catch (Exception exception)
{
    // Nobody's mistake but the packer's own.
    Tell($"src/packer/Program.cs: error: {exception}");
    return 1;
}

// Build tools read one line for each.
static void Tell(string problem) => Console.Error.WriteLine(problem.ReplaceLineEndings(" "));

// Finds the content errors in an exception, also in nested aggregates. When there are none, the
// first catch doesn't apply and the second one tells the whole exception.
static ContentException[] Problems(Exception exception) => exception switch
{
    ContentException problem => [problem],
    AggregateException several => [.. several.Flatten().InnerExceptions.OfType<ContentException>()],
    _ => [],
};
