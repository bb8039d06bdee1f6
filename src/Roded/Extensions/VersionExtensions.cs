using System;

namespace Roded.Extensions;

/// <summary>Counts versions up. Parts after the one that grows start at 0 again; parts that were not there stay away.</summary>
public static class VersionExtensions
{
    public static Version NextMajor(this Version self, int step = 1)
    {
        Check(self, step);
        return Make(self.Major + step, 0, self.Build < 0 ? -1 : 0, self.Revision < 0 ? -1 : 0);
    }

    public static Version NextMinor(this Version self, int step = 1)
    {
        Check(self, step);
        return Make(self.Major, self.Minor + step, self.Build < 0 ? -1 : 0, self.Revision < 0 ? -1 : 0);
    }

    public static Version NextBuild(this Version self, int step = 1)
    {
        Check(self, step);
        return Make(self.Major, self.Minor, Math.Max(self.Build, 0) + step, self.Revision < 0 ? -1 : 0);
    }

    public static Version NextRevision(this Version self, int step = 1)
    {
        Check(self, step);
        return Make(self.Major, self.Minor, Math.Max(self.Build, 0), Math.Max(self.Revision, 0) + step);
    }

    /// <summary>A part that is not there counts as -1, so a step of 1 brings it in as 0.</summary>
    public static Version WithStep(this Version self, int major, int minor, int build, int revision)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentOutOfRangeException.ThrowIfNegative(major);
        ArgumentOutOfRangeException.ThrowIfNegative(minor);
        return Make(self.Major + major, self.Minor + minor, self.Build + build, self.Revision + revision);
    }

    private static void Check(Version self, int step)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentOutOfRangeException.ThrowIfNegative(step);
    }

    private static Version Make(int major, int minor, int build, int revision)
        => revision >= 0 ? new Version(major, minor, build, revision)
            : build >= 0 ? new Version(major, minor, build)
            : new Version(major, minor);
}
