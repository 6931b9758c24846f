// Every layer is a library, also one that has headers only.
