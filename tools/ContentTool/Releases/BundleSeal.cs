using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security;
using System.Security.Cryptography;
using System.Text;

namespace ContentTool.Releases;

/// <summary>
/// Seals a bundle for macOS, which takes one without a seal for damaged: a list with the hashes of all its files, and the main program's
/// signature with the hash of that list. It names no maker, so the family is still asked whether it wants to open the game.
/// </summary>
internal static class BundleSeal
{
    public const string ListName = "_CodeSignature/CodeResources";

    private const int PageBits = 12;

    // What belongs to the seal, by the names that the files have in the bundle. Apple's own tool writes the same rules into every bundle.
    private const string Rules = """
          <key>rules</key>
          <dict>
            <key>^Resources/</key><true/>
            <key>^Resources/.*\.lproj/</key><dict><key>optional</key><true/><key>weight</key><real>1000</real></dict>
            <key>^Resources/.*\.lproj/locversion.plist$</key><dict><key>omit</key><true/><key>weight</key><real>1100</real></dict>
            <key>^Resources/Base\.lproj/</key><dict><key>weight</key><real>1010</real></dict>
            <key>^version.plist$</key><true/>
          </dict>
          <key>rules2</key>
          <dict>
            <key>.*\.dSYM($|/)</key><dict><key>weight</key><real>11</real></dict>
            <key>^(.*/)?\.DS_Store$</key><dict><key>omit</key><true/><key>weight</key><real>2000</real></dict>
            <key>^(Frameworks|SharedFrameworks|PlugIns|Plug-ins|XPCServices|Helpers|MacOS|Library/(Automator|Spotlight|LoginItems))/</key><dict><key>nested</key><true/><key>weight</key><real>10</real></dict>
            <key>^.*</key><true/>
            <key>^Info\.plist$</key><dict><key>omit</key><true/><key>weight</key><real>20</real></dict>
            <key>^PkgInfo$</key><dict><key>omit</key><true/><key>weight</key><real>20</real></dict>
            <key>^Resources/</key><dict><key>weight</key><real>20</real></dict>
            <key>^Resources/.*\.lproj/</key><dict><key>optional</key><true/><key>weight</key><real>1000</real></dict>
            <key>^Resources/.*\.lproj/locversion.plist$</key><dict><key>omit</key><true/><key>weight</key><real>1100</real></dict>
            <key>^Resources/Base\.lproj/</key><dict><key>weight</key><real>1010</real></dict>
            <key>^[^/]+$</key><dict><key>nested</key><true/><key>weight</key><real>10</real></dict>
            <key>^embedded\.provisionprofile$</key><dict><key>weight</key><real>20</real></dict>
            <key>^version\.plist$</key><dict><key>weight</key><real>20</real></dict>
          </dict>
        """;

    /// <param name="contents">The folder "Contents" of the bundle. Its files lie in "Resources", except for Info.plist and the main program.</param>
    /// <param name="program">The main program, which has a signature already: that of the compiler.</param>
    public static void Write(string contents, string program, string identifier)
    {
        foreach (var library in Directory.GetFiles(contents, "*.dylib", SearchOption.AllDirectories))
        {
            var bytes = File.ReadAllBytes(library);
            // Most are signed by those who made them.
            if (MachFile.ReadAll(bytes).FirstOrDefault() is { Start: 0, IsSigned: false })
            {
                File.WriteAllBytes(library, Sign(MakeRoom(bytes), Path.GetFileNameWithoutExtension(library)));
            }
        }
        var list = Path.Combine(contents, ListName);
        Directory.CreateDirectory(Path.GetDirectoryName(list)!);
        File.WriteAllText(list, ListOf(contents));
        File.WriteAllBytes(program, Sign(File.ReadAllBytes(program), identifier, File.ReadAllBytes(Path.Combine(contents, "Info.plist")), File.ReadAllBytes(list)));
    }

    private static string ListOf(string contents)
    {
        StringBuilder old = new(), current = new();
        foreach (var file in Directory.GetFiles(Path.Combine(contents, "Resources"), "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var name = SecurityElement.Escape(Path.GetRelativePath(contents, file).Replace(Path.DirectorySeparatorChar, '/'));
            var bytes = File.ReadAllBytes(file);
            old.Append($"    <key>{name}</key><data>{Convert.ToBase64String(SHA1.HashData(bytes))}</data>\n");
            current.Append($"    <key>{name}</key><dict><key>hash2</key><data>{Convert.ToBase64String(SHA256.HashData(bytes))}</data></dict>\n");
        }
        return $"""
            <?xml version="1.0" encoding="UTF-8"?>
            <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
            <plist version="1.0">
            <dict>
              <key>files</key>
              <dict>
            {old}  </dict>
              <key>files2</key>
              <dict>
            {current}  </dict>
            {Rules}
            </dict>
            </plist>

            """;
    }

    // Tells in an unsigned library that a signature comes behind it.
    private static byte[] MakeRoom(byte[] library)
    {
        const int Command = 16;
        int count = BinaryPrimitives.ReadInt32LittleEndian(library.AsSpan(16)), length = BinaryPrimitives.ReadInt32LittleEndian(library.AsSpan(20)), at = 32 + length;
        if (library.AsSpan(at, Command).ContainsAnyExcept((byte)0))
        {
            throw new IOException("A library has no room for a signature.");
        }
        byte[] longer = [.. library, .. new byte[-library.Length & 15]];
        foreach (var (place, number) in new[] { (16, count + 1), (20, length + Command), (at, 0x1d), (at + 4, Command), (at + 8, longer.Length) })
        {
            BinaryPrimitives.WriteInt32LittleEndian(longer.AsSpan(place), number);
        }
        return longer;
    }

    /// <param name="facts">What the main program also answers for, and <paramref name="list"/> as well; libraries have neither.</param>
    private static byte[] Sign(byte[] program, string identifier, byte[]? facts = null, byte[]? list = null)
    {
        var mach = MachFile.ReadAll(program).Single();
        // Nobody in particular must have signed it, and nobody has.
        byte[] demands = Blob(0xfade0c01, new byte[4]), signer = Blob(0xfade0b01, []);
        byte[][] special = facts is null || list is null ? [SHA256.HashData(demands), new byte[SHA256.HashSizeInBytes]]
            : [SHA256.HashData(list), SHA256.HashData(demands), SHA256.HashData(facts)];
        var length = Join(HashesOf(new byte[mach.SignatureAt]), demands, signer).Length;

        // The pages whose hashes are signed begin with these numbers.
        var signed = program.AsSpan(0, mach.SignatureAt).ToArray();
        BinaryPrimitives.WriteInt32LittleEndian(signed.AsSpan(mach.SignatureCommand + 12), length);
        var tailLength = mach.SignatureAt + length - BinaryPrimitives.ReadInt64LittleEndian(signed.AsSpan(mach.TailCommand + 40));
        BinaryPrimitives.WriteInt64LittleEndian(signed.AsSpan(mach.TailCommand + 48), tailLength);
        // In memory it takes whole pages, of which the largest have 16 KB.
        BinaryPrimitives.WriteInt64LittleEndian(signed.AsSpan(mach.TailCommand + 32), (tailLength + 0x3fff) & ~0x3fff);
        return [.. signed, .. Join(HashesOf(signed), demands, signer)];

        byte[] HashesOf(byte[] code)
        {
            const int Header = 88;
            var name = Encoding.ASCII.GetBytes(identifier + "\0");
            var pages = code.Chunk(1 << PageBits).Select(SHA256.HashData).ToArray();
            var body = new byte[Header - 8 + name.Length];
            Put(0, 0x20400);
            Put(4, 2); // signed by nobody in particular
            Put(8, Header + name.Length + (special.Length * SHA256.HashSizeInBytes));
            Put(12, Header);
            Put(16, special.Length);
            Put(20, pages.Length);
            Put(24, code.Length);
            (body[28], body[29], body[31]) = (SHA256.HashSizeInBytes, 2, PageBits);
            BinaryPrimitives.WriteInt64BigEndian(body.AsSpan(56), mach.CodeAt);
            BinaryPrimitives.WriteInt64BigEndian(body.AsSpan(64), mach.CodeLength);
            BinaryPrimitives.WriteInt64BigEndian(body.AsSpan(72), facts is null ? 0 : 1); // a program, and no library
            name.CopyTo(body, Header - 8);
            return Blob(0xfade0c02, [.. body, .. special.Concat(pages).SelectMany(static hash => hash)]);

            void Put(int at, int number) => BinaryPrimitives.WriteInt32BigEndian(body.AsSpan(at), number);
        }
    }

    // The three parts of a signature, after a list of their kinds and places.
    private static byte[] Join(byte[] hashes, byte[] demands, byte[] signer)
    {
        List<byte> index = [0, 0, 0, 3], parts = [];
        foreach (var (kind, part) in new[] { (0, hashes), (2, demands), (0x10000, signer) })
        {
            index.AddRange(Number(kind));
            index.AddRange(Number(8 + 4 + (3 * 8) + parts.Count));
            parts.AddRange(part);
        }
        var joined = Blob(0xfade0cc0, [.. index, .. parts]);
        // The next thing in the file would begin at a round place.
        return [.. joined, .. new byte[-joined.Length & 15]];
    }

    private static byte[] Blob(uint kind, byte[] content) => [.. Number(unchecked((int)kind)), .. Number(content.Length + 8), .. content];

    private static byte[] Number(int number)
    {
        var bytes = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, number);
        return bytes;
    }
}
