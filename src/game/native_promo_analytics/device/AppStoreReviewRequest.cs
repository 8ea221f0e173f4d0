namespace DezoBiz;

/// <summary>Asks for a word about the app where its store allows that. This one doesn't.</summary>
public static class AppStoreReviewRequest
{
    public static void RequestReview() { }
}
