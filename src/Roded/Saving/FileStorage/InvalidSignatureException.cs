using System;

namespace Roded.Saving.Exceptions;

/// <summary>A save that was changed by hand, damaged, or brought from another device.</summary>
public sealed class InvalidSignatureException(byte[] signature, byte[] expectedSignature, string signedData) : Exception
{
    /// <summary>The signature in the file, or null.</summary>
    public byte[] ExpectedSignature { get; } = expectedSignature;

    public byte[] Signature { get; } = signature;

    public string SignedData { get; } = signedData;

    public override string ToString() => $"expected {Text(ExpectedSignature)}, computed {Text(Signature)}, data {SignedData}";

    private static string Text(byte[] bytes) => bytes is null ? "null" : Convert.ToBase64String(bytes);
}
