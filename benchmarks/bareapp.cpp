#include <QApplication>

// What a program with widgets costs before it does anything.
int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    return 0;
}
