using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Roded.Networking;

/// <summary>Whose word counts: only servers that somebody vouches for whom this machine trusts, under this very name and today.</summary>
public static class RodedCertificateHandler
{
    public static bool ValidateCertificate(object sender, X509Certificate certificate, X509Chain chain, SslPolicyErrors errors) => errors == SslPolicyErrors.None;
}
