namespace DezoBiz;

// Where a device opens a page of the web over the game, this one opens a page of the game's own.
partial class Native
{
    /// <summary>Whether a page covers the game. Set and cleared by the <see cref="Controller"/>.</summary>
    public bool isWebViewVisible { get; set; }

    /// <summary>Why no page can be opened; empty while one can.</summary>
    public string PromoWebViewError { get; set; } = "";

    public bool PromoWebViewReady { get; set; }
    public bool PromoWebViewSupported => true;

    /// <summary>Does nothing: a page needs nothing that has to be started.</summary>
    public void InitializeWebView() { }

    /// <summary>Fetches the page's template, so that the first tap doesn't wait for it.</summary>
    public void PreLoadPromoWebView()
    {
        PromoWebViewReady = PromoPage.Template is not null;
        PromoWebViewError = PromoWebViewReady ? "" : "There is no page on which a promotion could be shown.";
    }

    /// <summary>Opens a page over the game. It tells the <see cref="Controller"/> when it comes and when it has gone.</summary>
    public void OpenWebView(string url) => PromoPage.Open(url);
}
