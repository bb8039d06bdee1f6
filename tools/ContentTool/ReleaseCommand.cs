using System;
using System.IO;
using ContentTool.Releases;

namespace ContentTool;

/// <summary>Puts a compiled game together with everything that belongs to it, as families get it; <c>tools/release</c> compiles it.</summary>
internal sealed class ReleaseCommand : Command
{
    public override string Name => "release";

    public override string Summary => "icon FILE.ico, or SYSTEM PROGRAM PACKAGES ARCHIVE: for tools/release";

    public override int Run(string content, string[] words, TextWriter output)
    {
        var root = Path.GetDirectoryName(content)!;
        switch (words)
        {
            case ["icon", var icon]:
                Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(icon))!);
                IconFile.WriteIco(Path.Combine(content, "Icon.svg"), icon);
                return 0;
            case [var system, var program, var packages, var archive]:
                var release = new Release(root, system);
                release.PutTogether(program, packages);
                release.Pack(archive);
                output.WriteLine(FormattableString.Invariant($"{archive}: {new FileInfo(archive).Length / 1e6:0} MB"));
                return 0;
            default:
                return ShowUse(output);
        }
    }
}
