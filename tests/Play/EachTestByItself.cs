using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Threading;
using System.Threading.Tasks;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Play.EachTestByItself", "Play")]

namespace Play;

/// <summary>
/// Runs all tests side by side, those of one class too: each plays a game of its own. Only those that have to share something, as
/// a [Collection] says, wait for each other; they come first, since they take longest.
/// </summary>
internal sealed class EachTestByItself(IMessageSink messages) : XunitTestFramework(messages)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) => new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink messages) : XunitTestFrameworkExecutor(assembly, sources, messages)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> cases, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            using var runner = new Runner(TestAssembly, cases, DiagnosticMessageSink, results, options);
            await runner.RunAsync();
        }
    }

    private sealed class Runner(ITestAssembly assembly, IEnumerable<IXunitTestCase> cases, IMessageSink messages, IMessageSink results, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, cases, messages, results, options)
    {
        protected override async Task<RunSummary> RunTestCollectionsAsync(IMessageBus bus, CancellationTokenSource cancellation)
        {
            var groups = TestCases.GroupBy(static test => test.TestMethod.TestClass.TestCollection, TestCollectionComparer.Instance)
                .ToLookup(static group => group.First().TestMethod.TestClass.Class.GetCustomAttributes(typeof(CollectionAttribute)).Any());
            var waiting = new ConcurrentQueue<(ITestCollection Collection, IXunitTestCase[] Cases)>(
            [
                .. groups[true].Select(static group => (group.Key, group.ToArray())),
                .. groups[false].SelectMany(static group => group.Select(test => (group.Key, new[] { test }))),
            ]);
            // They block their threads, while those of the pool are needed for the answers of the games.
            var all = await Task.WhenAll(Enumerable.Range(0, ExecutionOptions.MaxParallelThreadsOrDefault()).Select(_ => Task.Factory.StartNew(Work, TaskCreationOptions.LongRunning)));
            GameProgram.EndAll();
            var sum = new RunSummary();
            Array.ForEach(all, sum.Aggregate);
            return sum;

            RunSummary Work()
            {
                var own = new RunSummary();
                while (!cancellation.IsCancellationRequested && waiting.TryDequeue(out var next))
                {
                    own.Aggregate(RunTestCollectionAsync(bus, next.Collection, next.Cases, cancellation).GetAwaiter().GetResult());
                }
                return own;
            }
        }
    }
}
