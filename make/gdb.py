# Has gdb show what the engine's types hold, and follow the game or a test into its process.
import re

import gdb
import gdb.printing
from gdb.types import get_basic_type
from gdb.xmethod import SimpleXMethodMatcher, register_xmethod_matcher

printers = gdb.printing.RegexpCollectionPrettyPrinter("engine")


class Shown:
    def __init__(self, text, hint=None, children=None):
        self.to_string = lambda: text
        self.display_hint = lambda: hint
        if children:
            self.children = children


def string(value):
    body = value["mBody"]
    if not body:
        return Shown("none")
    text = body["text"].address.cast(gdb.lookup_type("char").pointer())
    return Shown(text.lazy_string("utf-8", int(body["length"])), "string")


# For Array<T>, Ref<T> and the like, the type T*.
def pointer_of(type):
    return get_basic_type(type).template_argument(0).pointer()


def size(array):
    body = array["mBody"]
    if not 0 <= body["size"] <= body["capacity"]:
        raise gdb.MemoryError("not made yet")  # what lies there could be millions of elements
    return int(body["size"])


def at(array, index):
    if not array["mBody"] or not 0 <= index < size(array):
        raise gdb.GdbError("There is no such element.")
    return array["mBody"]["data"].cast(pointer_of(array.type))[index]


def array(value):
    if not value["mBody"] or not size(value):
        return Shown("empty" if value["mBody"] else "none")
    return Shown(None, "array", lambda: ((str(i), at(value, i)) for i in range(size(value))))


def map(value):
    ref = value["mBody"]
    if not ref["mObject"]:
        return Shown("none")
    body = ref["mObject"].cast(pointer_of(ref.type))
    slots = body["slots"]["mSlots"]["_M_impl"]["_M_start"]

    def entries():
        for i in range(size(body["entries"])):
            if slots[i]["used"]:
                entry = at(body["entries"], i)
                yield f"key {i}", entry["key"]
                yield f"value {i}", entry["value"]

    return Shown(None if body["slots"]["mCount"] else "empty", "map", entries)


def box(value):
    held = {0: "none", 1: value["mWhole"], 2: value["mReal"], 3: value["mObject"]}
    return Shown(held.get(int(value["mKind"]), "not made yet"))


# Without this, gdb calls the program's own operator, and finds none where the compiler has left it out.
def add_operator(types, operator, function, *arguments):
    def call(address, *given):
        return function(address.dereference(), *given)

    matcher = SimpleXMethodMatcher(types + operator, types, f"^operator{re.escape(operator)}$", call, *arguments)
    register_xmethod_matcher(None, matcher, replace=True)


def add_pointer(types, object_of):
    def get(value):  # with the type that the object really has
        object = object_of(value)
        return object.cast(object.dynamic_type if object else pointer_of(value.type))

    def shown(value):
        pointer = get(value)
        # Its type's name as it stands: to write the type itself, gdb first reads the whole program, which takes a minute.
        return Shown(f"({pointer.type.target().name} *) {int(pointer):#x}" if pointer else "none")

    printers.add_printer(types, types, shown)
    add_operator(types, "->", get)
    add_operator(types, "*", lambda value: get(value).dereference())


printers.add_printer("String", "^String$", string)
printers.add_printer("Array", "^Array<.*>$", array)
printers.add_printer("Map", "^Map<.*>$", map)
printers.add_printer("Box", "^Box$", box)
add_operator("^Array<.*>$", "[]", at, gdb.lookup_type("int"))
add_pointer("^Ref<.*>$", lambda value: value["mObject"])
add_pointer(r"^(Handle|engine::Element)<[^[]*>$", lambda value: value["mLife"] and value["mLife"]["object"])
gdb.printing.register_pretty_printer(None, printers, replace=True)

gdb.execute("set print static-members off")  # for some of them, too, gdb reads the whole program

# gdb follows the first fork, which is the game or a test, and no program that is started before or after it.
gdb.execute("tcatch fork", to_string=True)
gdb.execute("commands\nsilent\nset follow-fork-mode child\ncontinue\nend")
gdb.events.new_inferior.connect(lambda event: gdb.execute("set follow-fork-mode parent"))
gdb.execute("handle SIGALRM SIGPROF nostop noprint nopass", to_string=True)  # or a test that stands at a breakpoint is ended
