namespace DezoBiz;

/// <summary>Where a store lets an app ask for a word about itself. This one doesn't.</summary>
public static class AppStoreReviewRequest
{
    public static void RequestReview() { }
}
