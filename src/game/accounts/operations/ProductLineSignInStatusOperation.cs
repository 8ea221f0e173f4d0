using System.Collections;

namespace DezoStore;

/// <summary>Asks whether the parent has ever signed in in titles of a product line.</summary>
public sealed class ProductLineSignInStatusOperation : AccountAuthOperation, IProductLineSignInStatusOperation
{
    public ProductLineSignInStatusOperation(string productLine, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        ProductLine = productLine;
        RunOperationWithAuth();
    }

    public string ProductLine { get; }
    public ProductLineSignInStatus ProductLineSignInStatus { get; private set; }

    // An answer that can't be read leaves it unknown, and that is no failure.
    protected override IEnumerator RunOperationImpl() => Ask($"/account/loggedin?productLine={Uri.EscapeDataString(ProductLine)}", answer =>
    {
        ProductLineSignInStatus = Read<ResponseJson>(answer) switch
        {
            null => ProductLineSignInStatus.Unknown,
            { has_logged_in: true } => ProductLineSignInStatus.HasSignedIn,
            _ => ProductLineSignInStatus.HasNeverSignedIn,
        };
        return true;
    });

    sealed record ResponseJson(bool has_logged_in);
}
