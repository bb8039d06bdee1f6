using System;
using System.Security.Cryptography.X509Certificates;

namespace Roded.Authentication.Legacy;

/// <summary>Knows our own server by its key, whatever anybody else vouches for.</summary>
public sealed class CertificateHandler(string publicKey)
{
    private readonly string _publicKey = publicKey;

    public bool ValidateCertificate(byte[] data)
    {
        ArgumentNullException.ThrowIfNull(data);
        using var certificate = X509CertificateLoader.LoadCertificate(data);
        var key = certificate.GetPublicKeyString();
        return !string.IsNullOrEmpty(key) && string.Equals(key, _publicKey, StringComparison.Ordinal);
    }
}
