/*
 * Decides whether a device counts as authenticated by checking an RSA signature, kept in an XML
 * file, against a text and a public key from the settings. Refresh runs VerifyFile on the file at
 * SignatureFilePath and keeps the answer in IsAuthenticated. CreateFile makes such a file from a
 * PFX credential. Both sides need the same payload bytes for the signature to match.
 */
using System;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Xml.Linq;
using Engine.Device;
using Engine.Objects;
using Roded.Initialization;

namespace Roded.Authentication;

/// <summary>Our own test devices have a file that only we can sign.</summary>
public sealed class AndroidAuthenticationService : IAuthenticationService
{
    private const string SignatureFile = "roded.xml";

    /// <summary>
    /// Signing and verifying both use this hash and the padding below, so changing either makes
    /// files already written fail.
    /// </summary>
    private static readonly HashAlgorithmName s_hashAlgorithm = HashAlgorithmName.SHA1;
    private static readonly RSASignaturePadding s_padding = RSASignaturePadding.Pkcs1;

    public event Action<IAuthenticationService> Updated;

    public bool IsAuthenticated { get; private set; }

    public static string SignatureFilePath => UserFiles.PathOf(SignatureFile);

    private static AuthenticationSettings Settings => FrameworkSettings.Find<AuthenticationSettings>();

    public void Refresh()
    {
        var isSigned = VerifyFile(SignatureFilePath, Encoding.UTF8.GetBytes(Settings.SignedText));
        // A first look that finds no valid signature matches the initial false, so no listener is
        // told.
        if (isSigned != IsAuthenticated)
        {
            IsAuthenticated = isSigned;
            Guard.Raise(Updated, this);
        }
    }

    /// <summary>The key in the file counts for nothing: anybody can write one. Ours stands in the settings.</summary>
    public static bool VerifyFile(string filePath, byte[] payload)
    {
        ArgumentNullException.ThrowIfNull(filePath);
        ArgumentNullException.ThrowIfNull(payload);
        if (!File.Exists(filePath) || string.IsNullOrEmpty(Settings.PublicKey))
        {
            return false;
        }
        // A file that is broken XML or cannot be read gives false, while exceptions of types not
        // listed below reach the caller.
        try
        {
            // Descendants includes the root element, under which CreateFile puts the signature. A
            // file without one gives null, which ends as false.
            var signature = XDocument.Load(filePath).Descendants("RSAKeyValue").Elements("Signature").FirstOrDefault()?.Value;
            using var key = RSA.Create();
            key.FromXmlString(Settings.PublicKey);
            return !string.IsNullOrEmpty(signature) && key.VerifyData(payload, Convert.FromBase64String(signature), s_hashAlgorithm, s_padding);
        }
        catch (Exception exception) when (exception is System.Xml.XmlException or FormatException or CryptographicException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Writes the file that makes a device one of our test devices, signed with the key in our credentials.</summary>
    public static void CreateFile(string filePath, byte[] payload, string credentialsPath, string password)
    {
        ArgumentNullException.ThrowIfNull(filePath);
        ArgumentNullException.ThrowIfNull(payload);
        ArgumentNullException.ThrowIfNull(password);
        using var certificate = LoadCertificateFromPfxFile(credentialsPath, password);
        // A missing PFX file, an empty one or a certificate without an RSA private key ends here,
        // with no file written and no exception.
        if (certificate?.GetRSAPrivateKey() is not { } key)
        {
            return;
        }
        using (key)
        {
            // Only the public half is exported, so the private key stays out of the file.
            var document = XDocument.Parse(key.ToXmlString(includePrivateParameters: false));
            document.Root.Add(new XElement("Signature", Convert.ToBase64String(key.SignData(payload, s_hashAlgorithm, s_padding))));
            document.Save(filePath);
        }
    }

    /// <summary>Null when there is none.</summary>
    public static X509Certificate2 LoadCertificateFromPfxFile(string path, string password)
        => File.Exists(path) ? X509CertificateLoader.LoadPkcs12CollectionFromFile(path, password).FirstOrDefault() : null;
}
