/*
 * Checks how a version is parsed from a build name, how project settings and module metadata are
 * read from JSON assets, and how a version XML file is edited. Each test writes its documents
 * through the base class before it touches the singletons that read them.
 */
using System;
using System.IO;
using Engine;
using Roded.Projects;

namespace Roded.Tests.Projects;

public sealed class ProjectsTests : RodedTest
{
    public override void Dispose()
    {
        // The instance would otherwise stay loaded and hand this test's modules to the next one.
        DestroyNow(ProjectMetadata.Instance);
        base.Dispose();
    }

    [Theory]
    [InlineData("1.4.2", "1.4.2", false)]
    [InlineData("3.1.0-dev", "3.1.0", true)]
    [InlineData("2.0_5", "5.0", false)]
    [InlineData("1.4.2-", "0.0", false)]
    [InlineData("abc", "0.0", false)]
    public void Versions_are_read_out_of_build_names(string text, string value, bool isDev)
    {
        // "2.0_5" comes out as 5.0, not 2.0. A dangling hyphen or plain letters give 0.0 without
        // an exception.
        var version = SerializableVersion.Parse(text);
        Assert.Equal((value, isDev), (version.Value, version.IsDev));
        // The conversion to text puts "-dev" back, while the one to Version drops it.
        Assert.Equal(value + (isDev ? "-dev" : ""), version);
        Assert.Equal(Version.Parse(value), (Version)version);
        Assert.Null((Version)new SerializableVersion());
    }

    [Fact]
    public void Content_says_what_the_game_is_built_from()
    {
        // The null entry must not break the lookup, and "configurations" has to find
        // "Configurations" in spite of the capital.
        Write("Metadata/ProjectMetadata.asset.json", """
            { "type": "ProjectMetadata", "_modulesMetadata": [null, { "_name": "Configurations", "_version": { "_value": "2.1" } }] }
            """);
        Write("Project.asset.json", """{ "type": "ProjectSettingsAsset", "_settings": { "_projectShortCode": "HS" } }""");
        WriteFrameworkSettings("Project");
        Assert.Equal(new Version(2, 1), (Version)ProjectMetadata.Instance.GetModuleMetadata("configurations").Version);
        Assert.Null(ProjectMetadata.Instance.GetModuleMetadata("other"));
        Assert.Equal("Parameter \"name\" is null or empty.", Assert.Throws<ArgumentException>(() => ProjectMetadata.Instance.GetModuleMetadata("")).Message);
        Assert.Equal("HS", RodedProjectSettings.ProjectShortCode);
        Assert.Equal("", UniqueProjectIdentifier.GlobalIdentifier);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Version_files_change_only_what_they_say()
    {
        var path = Path.Combine(App.Options.UserFolder, "version.xml");
        var file = new VersionXmlFile();
        Assert.Throws<FileNotFoundException>(() => file.Load(path));
        File.WriteAllText(path, "<module name='Audio' version='1.2'/>");
        file.Load(path);
        // The document has no such attribute, so this assignment is dropped and the property still
        // reads null.
        file.SdkVersion = "9";
        file.Version = "1.3";
        Assert.Equal(("Audio", "1.3", null), (file.Name, file.Version, file.SdkVersion));
    }
}
