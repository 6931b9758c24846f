"""Prints each benchmark beside its reference (the one of the same name that ends in _reference)."""
import json
import re
import sys

COUNTERS = {"MB": "memory in MB", "file_KB": "file in KB"}


def main():
    runs = {}
    counted = {label: {} for label in COUNTERS.values()}
    for run in json.load(sys.stdin)["benchmarks"]:
        if run.get("run_type") == "aggregate" and run.get("aggregate_name") != "median":
            continue
        unit = {"ns": 1e-6, "us": 1e-3, "ms": 1, "s": 1e3}[run["time_unit"]]
        name = re.sub("/iterations:[0-9]+", "", run["run_name"].replace("BM_", "", 1))
        runs[name] = run["real_time"] * unit
        for counter, label in COUNTERS.items():
            if counter in run:
                counted[label][name] = run[counter]
    print(f"{'benchmark':52} {'ms':>12} {'reference':>12} {'ratio':>7}")
    for name, ms in runs.items():
        base, slash, arguments = name.partition("/")
        if base.endswith("_reference"):
            continue
        reference = runs.get(base + "_reference" + slash + arguments) or runs.get(base + "_reference")
        beside = f"{reference:12.4f} {ms / reference:7.2f}" if reference else f"{'-':>12} {'-':>7}"
        print(f"{name:52} {ms:12.4f} {beside}")
        for label, values in counted.items():
            if name not in values:
                continue
            compared = values.get(base + "_reference" + slash + arguments)
            beside = f"{compared:12.1f} {values[name] / compared:7.2f}" if compared else f"{'-':>12} {'-':>7}"
            print(f"{name + ', ' + label:52} {values[name]:12.1f} {beside}")


main()
