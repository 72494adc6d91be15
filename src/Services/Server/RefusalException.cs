namespace Tumbletray.Services;

/// <summary>Thrown to refuse a request. The game receives the code, and everything that the request has changed is rolled back.</summary>
/// <param name="code">One of the codes in <see cref="Refusal"/>.</param>
sealed class RefusalException(int code) : Exception($"Refused with {code}")
{
    public int Code => code;
}
