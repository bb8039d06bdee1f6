using System;
using System.Security.Cryptography;
using System.Text;
using System.Threading;
using Engine.Frame;
using Roded.Configurations.Initialization;
using Roded.Initialization;

namespace Roded.Networking;

/// <summary>
/// Texts that our servers have signed: the text, a character 0 and the signature. Documents that change what the game does are only
/// accepted in this form, also when they are read again from the disk.
/// </summary>
public static class Signed
{
    private const char End = '\0';

    // Packs are looked at on several threads.
    private static readonly Lock s_lock = new();

    private static RSA s_verifier;

    /// <summary>
    /// Returns the text alone, or null if there is no signature of ours. The signature is computed from ASCII, in which all other characters
    /// look alike. So a text with such characters, which <see cref="Write"/> never makes, may have been changed, and is refused.
    /// </summary>
    /// <param name="key">The key for the check; null for the game's own.</param>
    public static string Read(string document, RSA key = null) => Check(document, key) == true && document[..document.IndexOf(End)] is var text && Ascii.IsValid(text) ? text : null;

    /// <summary>Null when there is no signature at all.</summary>
    public static bool? Check(string document, RSA key = null)
    {
        if (string.IsNullOrEmpty(document) || document.Split(End) is not [var text, var signature])
        {
            return null;
        }
        var bytes = new byte[signature.Length];
        if (!Convert.TryFromBase64String(signature, bytes, out var length))
        {
            return false;
        }
        lock (s_lock)
        {
            return (key ?? (s_verifier ??= CreateVerifier()))?.VerifyData(Encoding.ASCII.GetBytes(text), bytes.AsSpan(0, length).ToArray(), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1) == true;
        }
    }

    /// <summary>Signs a text, for tools that publish documents.</summary>
    public static string Write(string text, RSA key)
        => Ascii.IsValid(text)
            ? $"{text}{End}{Convert.ToBase64String(key.SignData(Encoding.ASCII.GetBytes(text), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1))}"
            : throw new ArgumentException("Only plain characters are signed one by one; write others as \\u0000.", nameof(text));

    /// <summary>Null without a key; then nothing is good.</summary>
    public static RSA CreateVerifier()
    {
        var key = FrameworkSettings.Find<ConfigurationsSettings>().PublicKey;
        if (string.IsNullOrEmpty(key))
        {
            return null;
        }
        var verifier = RSA.Create();
        verifier.FromXmlString(key);
        return verifier;
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => s_verifier = null;
}
