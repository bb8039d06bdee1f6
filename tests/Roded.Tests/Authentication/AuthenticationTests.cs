using System;
using System.IO;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Engine.Device;
using Roded.Authentication;
using Roded.Platforms.Plugins;

namespace Roded.Tests.Authentication;

/// <summary>Only our own test devices see what players must not.</summary>
public sealed class AuthenticationTests : RodedTest
{
    private static readonly byte[] s_text = Encoding.UTF8.GetBytes("one of ours");

    [Theory]
    [InlineData("com.maker.key", "com.maker.key", true)]
    [InlineData("com.maker.key", "com.other", false)]
    [InlineData("", "", false)]
    public void A_device_with_our_program_is_ours(string program, string installed, bool expected)
    {
        WriteSettings($"\"_internalProgram\": \"{program}\"");
        Programs.Installed = installed;
        Plugin.Replace("com.roded.analytics.AndroidAppSecurity", typeof(Programs));
        var service = AuthenticationInitializer.CreateService(RuntimePlatform.Android);
        var updates = 0;
        service.Updated += _ => updates++;
        service.Refresh();
        Assert.Equal((expected, 1), (service.IsAuthenticated, updates));
    }

    [Fact]
    public void Only_our_own_signature_counts()
    {
        var ours = MakeCredentials("ours");
        var others = MakeCredentials("others");
        WriteSettings($"\"_signedText\": \"one of ours\", \"_publicKey\": \"{ours.Key}\"");
        var service = new AndroidAuthenticationService();
        Assert.False(IsOurs());
        AndroidAuthenticationService.CreateFile(AndroidAuthenticationService.SignatureFilePath, s_text, others.File, "password");
        Assert.False(IsOurs());
        AndroidAuthenticationService.CreateFile(AndroidAuthenticationService.SignatureFilePath, [1], ours.File, "password");
        Assert.False(IsOurs());
        AndroidAuthenticationService.CreateFile(AndroidAuthenticationService.SignatureFilePath, s_text, ours.File, "password");
        Assert.True(IsOurs());
        File.WriteAllText(AndroidAuthenticationService.SignatureFilePath, "<RSAKeyValue><Signature>?</Signature>");
        Assert.False(IsOurs());

        bool IsOurs()
        {
            service.Refresh();
            return service.IsAuthenticated;
        }
    }

    [Fact]
    public void The_older_service_knows_a_device_by_its_file_and_a_server_by_its_key()
    {
        var service = new Roded.Authentication.Legacy.AuthenticationService();
        var answers = 0;
        Roded.Authentication.Legacy.Device.FileRequestComplete += () => answers++;
        service.Refresh();
        Assert.Equal((false, 1), (service.IsAuthenticated, answers));
        Plugin.Replace("com.roded.authentication.legacy.AndroidDevice", typeof(OurDevice));
        Assert.True(service.IsAuthenticated);

        using var certificate = X509CertificateLoader.LoadPkcs12FromFile(MakeCredentials("server").File, "password");
        Assert.True(new Roded.Authentication.Legacy.CertificateHandler(certificate.GetPublicKeyString()).ValidateCertificate(certificate.RawData));
        Assert.False(new Roded.Authentication.Legacy.CertificateHandler("").ValidateCertificate(certificate.RawData));
    }

    private void WriteSettings(string members)
    {
        Write("Initialization/AuthenticationSettings.asset.json", $$"""{ "type": "AuthenticationSettings", {{members}} }""");
        WriteFrameworkSettings("Initialization/AuthenticationSettings");
    }

    private static (string File, string Key) MakeCredentials(string name)
    {
        using var key = RSA.Create(2048);
        using var certificate = new CertificateRequest($"CN={name}", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1).CreateSelfSigned(DateTimeOffset.Now, DateTimeOffset.Now.AddDays(1));
        var file = UserFiles.PathOf(name + ".p12");
        File.WriteAllBytes(file, certificate.Export(X509ContentType.Pfx, "password"));
        return (file, key.ToXmlString(includePrivateParameters: false));
    }

    internal static class OurDevice
    {
        public static bool HasInternalFile(string folder, string fileName) => (folder, fileName) == (".RodedGameFiles", "internaldevice.json");
    }

    internal static class Programs
    {
        public static string Installed { get; set; }

        public static string[] getInstalledPackageNames() => [Installed];
    }
}
