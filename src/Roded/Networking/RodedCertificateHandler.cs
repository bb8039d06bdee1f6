using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Roded.Networking;

/// <summary>Checks servers: their certificate must come from an authority that this machine trusts, and be valid today and for this very name.</summary>
public static class RodedCertificateHandler
{
    public static bool ValidateCertificate(object sender, X509Certificate certificate, X509Chain chain, SslPolicyErrors errors) => errors == SslPolicyErrors.None;
}
