/*
 * Seals a small made-up bundle and checks that BundleCheck.Run accepts it as sealed and throws
 * once something in it differs. xUnit makes a new instance for each case, so the constructor
 * writes and seals a fresh folder and Dispose deletes it; a case may spoil its files without
 * touching the next. MakeProgram lays out just enough of a Mach-O file by hand, and the first test
 * reads the sealed files at the same offsets.
 */
using System;
using System.Buffers.Binary;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using ContentTool.Releases;

namespace Tools.Tests.Releases;

public sealed class BundleSealTests : IDisposable
{
    /// <summary>
    /// The offsets follow from the layout in MakeProgram: a 32-byte header, then segment commands
    /// of 72 bytes, so the second stands at 32 + 72 = 104 and the signature command at 104 + 72 =
    /// 176.
    /// </summary>
    private const int TailAt = 104, SignatureAt = 176, CodeLength = 10000;

    private readonly string _contents = Directory.CreateTempSubdirectory("bundle-test-").FullName;

    public BundleSealTests()
    {
        Write("Info.plist", Encoding.UTF8.GetBytes("<plist/>"));
        Write("MacOS/Game", MakeProgram(isSigned: true));
        // Not all who make libraries sign them.
        Write("Resources/game/libOld.dylib", MakeProgram(isSigned: false));
        Write("Resources/game/Game.dll", [1, 2, 3]);
        Write("Resources/content/Cat & mouse.json", [4, 5, 6]);
        // Sealing comes last: a file written afterwards counts as a new one and fails the check,
        // as "Resources/New" does below.
        BundleSeal.Write(_contents, Program, "org.example.game");
    }

    private string Program => Path.Combine(_contents, "MacOS", "Game");

    public void Dispose() => Directory.Delete(_contents, recursive: true);

    [Fact]
    public void The_program_answers_for_all_files()
    {
        BundleCheck.Run(_contents, Program);
        var program = File.ReadAllBytes(Program);
        // Byte 16 holds the number of commands. The library was made with 2, so 3 shows that
        // sealing gave it a signature command.
        Assert.Equal(3, File.ReadAllBytes(Path.Combine(_contents, "Resources", "game", "libOld.dylib"))[16]);
        // The signature reaches to the end of the file, and the last segment with it.
        Assert.Equal(program.Length, BinaryPrimitives.ReadInt32LittleEndian(program.AsSpan(SignatureAt + 8)) + BinaryPrimitives.ReadInt32LittleEndian(program.AsSpan(SignatureAt + 12)));
        Assert.Equal(program.Length, BinaryPrimitives.ReadInt64LittleEndian(program.AsSpan(TailAt + 40)) + BinaryPrimitives.ReadInt64LittleEndian(program.AsSpan(TailAt + 48)));
        // The hashes of the list, of no demands, of the facts and of the first page stand in this order.
        byte[] demands = [0xfa, 0xde, 0x0c, 0x01, 0, 0, 0, 12, 0, 0, 0, 0];
        // The page is hashed as it stands in the finished file, so the header in it must have its
        // final offsets and sizes before the seal takes the hash.
        byte[] hashes = [.. HashOf("_CodeSignature/CodeResources"), .. SHA256.HashData(demands), .. HashOf("Info.plist"), .. SHA256.HashData(program.AsSpan(0, 4096))];
        Assert.NotEqual(-1, program.AsSpan().IndexOf([.. Encoding.ASCII.GetBytes("org.example.game\0"), .. hashes]));
        Assert.Contains($"<key>Resources/content/Cat &amp; mouse.json</key><dict><key>hash2</key><data>{Convert.ToBase64String(SHA256.HashData([4, 5, 6]))}</data>", File.ReadAllText(Path.Combine(_contents, "_CodeSignature", "CodeResources")));
    }

    /// <summary>
    /// In the program, byte 300 lies in the first page of 4096 bytes, and 9999 is the last byte of
    /// code, in the third page, which the code fills only in part.
    /// </summary>
    [Theory]
    [InlineData("Info.plist", 3)]
    [InlineData("MacOS/Game", 300)]
    [InlineData("MacOS/Game", CodeLength - 1)]
    [InlineData("Resources/game/Game.dll", 1)]
    [InlineData("_CodeSignature/CodeResources", 60)]
    public void One_changed_byte_is_found(string name, int at)
    {
        var file = Path.Combine(_contents, name);
        var bytes = File.ReadAllBytes(file);
        bytes[at] ^= 1;
        File.WriteAllBytes(file, bytes);
        Assert.ThrowsAny<Exception>(() => BundleCheck.Run(_contents, Program));
    }

    [Fact]
    public void A_missing_file_and_a_new_one_are_found()
    {
        Write("Resources/New", [1]);
        Assert.Contains("Resources/New", Assert.Throws<InvalidDataException>(() => BundleCheck.Run(_contents, Program)).Message);
        // The first fault is undone before the second is made, so that the next message can only
        // come from the missing file.
        File.Delete(Path.Combine(_contents, "Resources", "New"));
        File.Delete(Path.Combine(_contents, "Resources", "game", "Game.dll"));
        Assert.Contains("Game.dll", Assert.Throws<InvalidDataException>(() => BundleCheck.Run(_contents, Program)).Message);
    }

    private byte[] HashOf(string name) => SHA256.HashData(File.ReadAllBytes(Path.Combine(_contents, name)));

    private void Write(string name, byte[] bytes)
    {
        var file = Path.Combine(_contents, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
    }

    // The least that macOS takes for a program: code, a last segment, and an old signature behind it.
    private static byte[] MakeProgram(bool isSigned)
    {
        var program = new byte[CodeLength + (isSigned ? 64 : 0)];
        // Bytes up to 256 stay zero apart from the header and commands. Without a signature the
        // commands end at 32 + 144 = 176, which leaves room for the 16 bytes of one more.
        Array.Fill(program, (byte)7, 256, CodeLength - 256);
        Put(0, 0xfeedfacf);
        Put(16, isSigned ? 3u : 2);
        Put(20, isSigned ? 160u : 144);
        PutSegment(32, "__TEXT", 0, 8192);
        // The last segment runs to the end of the file: 10064 - 8192 = 1872 bytes with a
        // signature, 1808 without.
        PutSegment(TailAt, "__LINKEDIT", 8192, (uint)program.Length - 8192);
        if (isSigned)
        {
            Put(SignatureAt, 0x1d);
            Put(SignatureAt + 4, 16);
            Put(SignatureAt + 8, CodeLength);
            Put(SignatureAt + 12, 64);
        }
        return program;

        void Put(int at, uint number) => BinaryPrimitives.WriteUInt32LittleEndian(program.AsSpan(at), number);

        // Offset and length are 64-bit fields. Put fills the lower half, and the upper half is
        // zero from the new array.
        void PutSegment(int at, string name, uint from, uint length)
        {
            Put(at, 0x19);
            Put(at + 4, 72);
            Encoding.ASCII.GetBytes(name).CopyTo(program, at + 8);
            Put(at + 40, from);
            Put(at + 48, length);
        }
    }
}
