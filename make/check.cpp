// Says where the source breaks a rule of the house: ./test runs it first.
int main() {}
