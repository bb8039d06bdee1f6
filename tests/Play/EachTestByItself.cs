using System;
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
/// a [Collection] says, wait for each other.
/// </summary>
internal sealed class EachTestByItself(IMessageSink messages) : XunitTestFramework(messages)
{
    private static SemaphoreSlim s_places = new(1);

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
            s_places = new SemaphoreSlim(ExecutionOptions.MaxParallelThreadsOrDefault());
            var collections = TestCases.GroupBy(static test => test.TestMethod.TestClass.TestCollection, TestCollectionComparer.Instance).ToLookup(static group => IsShared(group.First()));
            // Those take longest, so they come first.
            var sum = await Sum(collections[true].Select(group => OnOwnThread(() => RunTestCollectionAsync(bus, group.Key, group, cancellation)))
                .Concat(collections[false].Select(group => new CollectionRunner(group.Key, group, DiagnosticMessageSink, bus, TestCaseOrderer, new ExceptionAggregator(Aggregator), cancellation).RunAsync())));
            GameProgram.EndAll();
            return sum;
        }
    }

    private sealed class CollectionRunner(ITestCollection collection, IEnumerable<IXunitTestCase> cases, IMessageSink messages, IMessageBus bus, ITestCaseOrderer orderer, ExceptionAggregator aggregator, CancellationTokenSource cancellation)
        : XunitTestCollectionRunner(collection, cases, messages, bus, orderer, aggregator, cancellation)
    {
        protected override Task<RunSummary> RunTestClassAsync(ITestClass testClass, IReflectionTypeInfo type, IEnumerable<IXunitTestCase> cases)
            => new ClassRunner(testClass, type, cases, DiagnosticMessageSink, MessageBus, TestCaseOrderer, new ExceptionAggregator(Aggregator), CancellationTokenSource, CollectionFixtureMappings).RunAsync();
    }

    private sealed class ClassRunner(ITestClass testClass, IReflectionTypeInfo type, IEnumerable<IXunitTestCase> cases, IMessageSink messages, IMessageBus bus, ITestCaseOrderer orderer, ExceptionAggregator aggregator, CancellationTokenSource cancellation, IDictionary<Type, object> fixtures)
        : XunitTestClassRunner(testClass, type, cases, messages, bus, orderer, aggregator, cancellation, fixtures)
    {
        protected override Task<RunSummary> RunTestMethodsAsync()
        {
            var arguments = CreateTestClassConstructorArguments();
            return Sum(TestCases.GroupBy(static test => test.TestMethod, TestMethodComparer.Instance)
                .Select(group => new MethodRunner(group.Key, Class, (IReflectionMethodInfo)group.Key.Method, group, DiagnosticMessageSink, MessageBus, new ExceptionAggregator(Aggregator), CancellationTokenSource, arguments).RunAsync()));
        }
    }

    private sealed class MethodRunner(ITestMethod method, IReflectionTypeInfo type, IReflectionMethodInfo info, IEnumerable<IXunitTestCase> cases, IMessageSink messages, IMessageBus bus, ExceptionAggregator aggregator, CancellationTokenSource cancellation, object[] arguments)
        : XunitTestMethodRunner(method, type, info, cases, messages, bus, aggregator, cancellation, arguments)
    {
        protected override Task<RunSummary> RunTestCasesAsync() => Sum(TestCases.Select(RunTestCaseAsync));

        protected override async Task<RunSummary> RunTestCaseAsync(IXunitTestCase test)
        {
            await s_places.WaitAsync(CancellationTokenSource.Token);
            try
            {
                return await OnOwnThread(() => base.RunTestCaseAsync(test));
            }
            finally
            {
                s_places.Release();
            }
        }
    }

    private static bool IsShared(IXunitTestCase test) => test.TestMethod.TestClass.Class.GetCustomAttributes(typeof(CollectionAttribute)).Any();

    // Tests block their threads, while those of the pool are needed for the answers of the games.
    private static Task<RunSummary> OnOwnThread(Func<Task<RunSummary>> run) => Task.Factory.StartNew(() => run().GetAwaiter().GetResult(), TaskCreationOptions.LongRunning);

    private static async Task<RunSummary> Sum(IEnumerable<Task<RunSummary>> runs)
    {
        var sum = new RunSummary();
        Array.ForEach(await Task.WhenAll(runs), sum.Aggregate);
        return sum;
    }
}
