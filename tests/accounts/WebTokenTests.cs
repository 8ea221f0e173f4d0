/*
 * Checks that a web token can be read and written back unchanged, that the account id is taken
 * from its payload, and that malformed text yields null. Token joins an encoded header and payload
 * with a constant signature, which is only compared as text.
 */
using System.Text;
using DezoStore.Accounts.Utils;

namespace Tests.Accounts;

public sealed class WebTokenTests
{
    static string Token(string payload, string header = """{"alg":"HS256","typ":"JWT","tok":""}""") =>
        $"{JsonWebTokenUtil.Base64UrlEncode(Encoding.UTF8.GetBytes(header))}.{JsonWebTokenUtil.Base64UrlEncode(Encoding.UTF8.GetBytes(payload))}.c-_d";

    [Fact]
    public void A_token_is_written_as_it_was_read()
    {
        // The whole text is compared afterwards, so the order of the fields, the zero in iat and
        // the unescaped special characters must all survive.
        string token = Token("""{"id":"7b","iat":0,"exp":1700000000,"aud":"a","iss":"ü>?","sub":"c"}""");
        WebToken read = WebToken.Create(token)!;
        Assert.Equal(("7b", new DateTime(2023, 11, 14, 22, 13, 20, DateTimeKind.Utc), "c-_d"), (read.Payload.AccountId, read.Payload.Expiry, read.Signature.Signature));
        Assert.Equal(token, read.Encode());
    }

    /// <summary>
    /// An object without an id gives an empty string, whereas JSON that isn't an object, or is cut
    /// short, gives null. The extreme times must not keep the id from being read.
    /// </summary>
    [Theory]
    [InlineData("""{"id":"7b"}""", "7b")]
    [InlineData("""{"id":"7b","exp":9223372036854775807,"iat":-9223372036854775808}""", "7b")]
    [InlineData("""{"id":"user:4.2"}""", "user:4.2")]
    [InlineData("""{}""", "")]
    [InlineData("[]", null)]
    [InlineData("null", null)]
    [InlineData("{", null)]
    public void Whose_a_token_is_stands_in_it(string payload, string? id) => Assert.Equal(id, JsonWebTokenUtil.GetAccountId(Token(payload)));

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("e30.e30")]
    [InlineData("e30.e30.a.b")]
    [InlineData("e30.e+0.a")]
    [InlineData("e30.e3 0.a")]
    [InlineData("e30.e.a")]
    public void What_is_no_token_is_none(string? text) => Assert.Null(WebToken.Create(text));
}
